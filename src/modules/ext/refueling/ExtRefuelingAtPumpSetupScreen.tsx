import { formatDecimal, parseNumber } from '../../../core/format/numbers'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import styles from '../../refueling/atPumpSetup.module.css'
import { AmountField, atPumpSetupScreen } from '../../refueling/atPumpSetupScreen'
import { shownAmount } from '../../refueling/refuelingAmountValidator'
import { RewardInquirySelectorCard } from '../../rewards/RewardInquirySelectorCard'
import { ExtRefuelingAtPumpSetupScreenModel } from './extRefuelingAtPumpSetupModel'

/** 25 → "25.0" */
const asDecimal = (amount: number) => (Number.isInteger(amount) ? amount.toFixed(1) : String(amount))

function Amount({ model }: { model: ExtRefuelingAtPumpSetupScreenModel }) {
  const { amountText, offeredAmounts, limits } = model
  const [min = 0, max = 0] = limits
  const amount = parseNumber(amountText.value)
  return (
    <>
      <h2>{t('ext.refueling.at_pump.setup.step_1.amount')}</h2>
      <div className={styles.offered}>
        {offeredAmounts.map((offered) => (
          <Button
            key={offered}
            look="outlined"
            name="predefined_amount_button"
            view={`predefined_amount_button_${asDecimal(offered)}`}
            aria-pressed={offered === amount}
            onClick={() => {
              amountText.value = formatDecimal(offered)
            }}
            {...tapsAbout('predefined_amount', asDecimal(offered))}
          >
            {shownAmount(offered)}
          </Button>
        ))}
      </div>
      <AmountField
        model={model}
        label={t('ext.refueling.at_pump.setup.step_1.amount_hint', { min: shownAmount(min), max: shownAmount(max) })}
      />
    </>
  )
}

const texts = 'ext.refueling.at_pump.setup'

export const ExtRefuelingAtPumpSetupScreen = atPumpSetupScreen({
  model: (args) => new ExtRefuelingAtPumpSetupScreenModel(args),
  texts,
  title: ({ isFirst }) => t(`${texts}.${isFirst ? 'step_1' : 'step_2'}.title`),
  carousel: { titles: [`${texts}.step_1.pump_select`, `${texts}.step_1.pump_number`], optional: true },
  amount: Amount,
  extras: ({ model: { points, place } }) => place && <RewardInquirySelectorCard field={points} {...place} />,
  total: () => ({ label: `${texts}.step_2.total` }),
})
