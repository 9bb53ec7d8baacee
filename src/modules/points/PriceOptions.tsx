import { t } from '../../core/translations/texts'
import { PriceChoice } from '../../core/ui/fields/PriceChoice'
import type { Choice, PackageSelection } from './packageSelection'

interface Props {
  selection: PackageSelection
  choose: (changes: Partial<Choice>, options?: { settled: boolean }) => void
}

/** The ways to pay for a package. */
export const PriceOptions = ({ selection: { options, option }, choose }: Props) =>
  options.length > 0 && (
    <PriceChoice
      label={t('points.operations.price_plan.title')}
      texts={{
        divided: t('points.operations.custom_price'),
        separator: t('points.operations.custom_price_separator'),
      }}
      plans={options.map(({ plan }) => plan)}
      chosen={option?.plan ?? null}
      given={Object.fromEntries(options.map(({ plan, points }) => [plan.code ?? '', points ?? undefined]))}
      choose={({ code }) => choose({ plan: code })}
      give={({ code }, points, settled) => choose({ plan: code, points: { [code ?? '']: points } }, { settled })}
      name="points_operation_price_plan"
      about="Points package price plan"
    />
  )
