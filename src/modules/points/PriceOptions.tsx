import { formatMoney } from '../../core/format/money'
import { formatPoints } from '../../core/format/points'
import { priceParts } from '../../core/format/price'
import { t } from '../../core/translations/texts'
import { ChoiceRow } from '../../core/ui/fields/ChoiceRow'
import { Slider } from '../../core/ui/fields/Slider'
import { Price } from '../../core/ui/Price'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './PriceOptions.module.css'
import type { Choice, PackageSelection, PriceOption } from './packageSelection'

type Choose = (changes: Partial<Choice>, options?: { settled: boolean }) => void

/** The ways to pay for a package. */
export const PriceOptions = ({
  selection: { options, option },
  choose,
}: {
  selection: PackageSelection
  choose: Choose
}) =>
  options.length > 0 && (
    <div role="radiogroup" aria-label={t('points.operations.price_plan.title')}>
      {options.map((one) => (
        <div key={one.plan.code} {...tapsAbout('Points package price plan', one.plan.code ?? '')}>
          <ChoiceRow
            mark="radio"
            name="points_operation_price_plan_radio_box"
            selected={one === option}
            onClick={() => choose({ plan: one.plan.code })}
          >
            {one.divided ? t('points.operations.custom_price') : <Price parts={priceParts(one.plan)} />}
          </ChoiceRow>
          {one.divided && <Division option={one} choose={choose} />}
        </div>
      ))}
    </div>
  )

/** More points, less money: the member decides. */
function Division({ option: { plan, points, money }, choose }: { option: PriceOption; choose: Choose }) {
  const give = (settled: boolean) => (given: number) =>
    choose({ plan: plan.code, points: { [plan.code ?? '']: given } }, { settled })
  return (
    <div className={styles.division}>
      <p>
        <span>{formatPoints(points, { type: plan.pointType, typeName: plan.pointTypeName })}</span>
        {t('points.operations.custom_price_separator')}
        <span>{formatMoney(money, { currency: plan.currency, symbol: plan.currencySymbol })}</span>
      </p>
      <Slider
        label={t('points.operations.custom_price')}
        name="points_operation_price_plan_slider"
        min={plan.points ?? 0}
        max={plan.maxPoints ?? 0}
        value={points ?? 0}
        onChange={give(false)}
        onRelease={give(true)}
      />
    </div>
  )
}
