import type { ReactNode } from 'react'
import { formatMoney } from '../../format/money'
import { formatPoints } from '../../format/points'
import { type PricePlanShown, priceParts } from '../../format/price'
import { isDivided, priceOf } from '../../format/pricePlan'
import { Price } from '../Price'
import { tapsAbout } from '../screens/tapsAbout'
import { ChoiceRow } from './ChoiceRow'
import styles from './PriceChoice.module.css'
import { Slider } from './Slider'

interface Props<P> {
  label: string
  /** What a price is called that the member divides himself, and what stands between its parts. */
  texts: { divided: string; separator: string }
  plans: readonly P[]
  chosen: P | null
  /** The points that he gives for one unit, by the code of each plan that leaves it to him. */
  given: Readonly<Record<string, number | undefined>>
  choose: (plan: P) => void
  /** `settled`: the finger has let go. */
  give: (plan: P, points: number, settled: boolean) => void
  /** Stands over the slider. */
  shortcut?: (plan: P) => ReactNode
  disabled?: boolean
  /** Analytics count its taps under it, with "_radio_box" or "_slider" behind, and say what they are about. */
  name: string
  about: string
}

/** The ways to pay for something, one of which holds. */
export const PriceChoice = <P extends PricePlanShown & { code: string | null }>({
  label,
  texts,
  plans,
  chosen,
  given,
  choose,
  give,
  shortcut,
  disabled,
  name,
  about,
}: Props<P>) => (
  <div role="radiogroup" aria-label={label}>
    {plans.map((plan) => (
      <div key={plan.code} {...tapsAbout(about, plan.code ?? '')}>
        <ChoiceRow
          mark="radio"
          name={`${name}_radio_box`}
          selected={plan === chosen}
          disabled={disabled}
          onClick={() => choose(plan)}
        >
          {isDivided(plan) ? texts.divided : <Price parts={priceParts(plan)} />}
        </ChoiceRow>
        {isDivided(plan) && (
          <Division
            plan={plan}
            given={given[plan.code ?? '']}
            give={(points, settled) => give(plan, points, settled)}
            disabled={disabled}
            texts={texts}
            name={name}
          >
            {shortcut?.(plan)}
          </Division>
        )}
      </div>
    ))}
  </div>
)

interface DivisionProps extends Pick<Props<unknown>, 'texts' | 'disabled' | 'name'> {
  plan: PricePlanShown
  given: number | undefined
  give: (points: number, settled: boolean) => void
  children: ReactNode
}

/** More points, less money: the member decides. */
function Division({ plan, given, give, texts, disabled, name, children }: DivisionProps) {
  const { points, money } = priceOf(plan, { points: given })
  const pointsText = formatPoints(points, { type: plan.pointType, typeName: plan.pointTypeName })
  const moneyText = formatMoney(money, { currency: plan.currency, symbol: plan.currencySymbol })
  return (
    <div className={styles.division}>
      {children}
      <p>
        <span>{pointsText}</span>
        {texts.separator}
        <span>{moneyText}</span>
      </p>
      <Slider
        label={texts.divided}
        name={`${name}_slider`}
        min={plan.points ?? 0}
        max={plan.maxPoints ?? 0}
        value={points ?? 0}
        said={`${pointsText} ${texts.separator} ${moneyText}`}
        disabled={disabled}
        onChange={(next) => give(next, false)}
        onRelease={(next) => give(next, true)}
      />
    </div>
  )
}
