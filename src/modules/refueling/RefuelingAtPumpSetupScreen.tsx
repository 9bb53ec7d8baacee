import { formatMoney } from '../../core/format/money'
import { t } from '../../core/translations/texts'
import { CouponsChooseCard } from '../coupons/CouponsChooseCard'
import { AmountField, atPumpSetupScreen } from './atPumpSetupScreen'
import { RefuelingAtPumpSetupScreenModel } from './platformAtPumpSetupModel'

const texts = 'refueling.at_pump.setup'

function Amount({ model }: { model: RefuelingAtPumpSetupScreenModel }) {
  if (!model.isReserved)
    return (
      <>
        <h2>{t(`${texts}.step_1.amount`)}</h2>
        <AmountField model={model} label={t(`${texts}.step_1.amount_hint`)} />
      </>
    )
  const amount = model.amount === null ? '' : formatMoney(model.amount / 100, { currency: model.currency })
  return (
    <>
      <h2>
        {t(`${texts}.step_1.reserved_amount`)}: {amount}
      </h2>
      <p>{t(`${texts}.step_1.reserved_amount_info`, { amount })}</p>
    </>
  )
}

export const RefuelingAtPumpSetupScreen = atPumpSetupScreen({
  model: (args) => new RefuelingAtPumpSetupScreenModel(args),
  texts,
  title: () => t(`${texts}.title`),
  carousel: { titles: [`${texts}.step_1.pump_number`, `${texts}.step_1.pump_number`], look: 'boxes' },
  amount: Amount,
  extras: ({ model }) => <CouponsChooseCard field={model.coupons} />,
  total: ({ isReserved, discount }) => ({
    label: `${texts}.step_2.${isReserved ? 'reserved_amount' : 'total'}`,
    discount,
  }),
})
