import { formatAddress } from '../../../core/format/address'
import { currencySymbol, formatMoney } from '../../../core/format/money'
import { formatDecimal, parseNumber } from '../../../core/format/numbers'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { FormView } from '../../../core/ui/fields/FormView'
import { FormContext } from '../../../core/ui/fields/form'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { ProgressBar } from '../../../core/ui/ProgressBar'
import { Icon } from '../../../core/ui/pictures/Icon'
import { defineScreen } from '../../../core/ui/screens/screen'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { ViewKey } from '../../../core/ui/viewKey'
import { PaymentMethodButton } from '../../payments/PaymentMethodButton'
import styles from '../../refueling/atPumpSetup.module.css'
import { PumpCarousel } from '../../refueling/PumpCarousel'
import {
  RefuelingPriceSummaryView,
  RefuelingTransactionDetailsView,
} from '../../refueling/RefuelingTransactionDetailsView'
import { typedAmount } from '../../refueling/refuelingAmountValidator'
import type { RefuelingAtPumpSetupArguments } from '../../refueling/routes'
import { ExtRefuelingAtPumpSetupScreenModel } from './extRefuelingAtPumpSetupModel'

interface Props {
  model: ExtRefuelingAtPumpSetupScreenModel
}

const titleOf = ({ isFirst }: ExtRefuelingAtPumpSetupScreenModel) =>
  t(`ext.refueling.at_pump.setup.${isFirst ? 'step_1' : 'step_2'}.title`)

function RefuelingPumpAndAmountStepView({ model: { station, pump, pumps, form } }: Props) {
  const address = station?.address && formatAddress(station.address, { includePostalCode: true, separator: ', ' })
  return (
    <div className={styles.pumps} data-key="refueling_amount_scroll_key">
      {address && (
        <p className={styles.place}>
          <Icon name="refueling/location_pin" size={20} />
          {address}
        </p>
      )}
      <FormContext value={form}>
        <PumpCarousel field={pump} pumps={pumps} />
      </FormContext>
    </div>
  )
}

/** Whole amounts stand without decimals. */
const shown = (amount: number) => formatMoney(amount, { decimals: Number.isInteger(amount) ? 0 : 2 })

function AmountView({ model: { form, amountText, offeredAmounts, limits } }: Props) {
  const [min = 0, max = 0] = limits
  const amount = parseNumber(amountText.value)
  return (
    <FormView form={form} className={styles.amount}>
      <h2>{t('ext.refueling.at_pump.setup.step_1.amount')}</h2>
      <div className={styles.offered}>
        {offeredAmounts.map((offered) => (
          <Button
            key={offered}
            look="outlined"
            name="predefined_amount_button"
            view={`predefined_amount_button_${Number.isInteger(offered) ? offered.toFixed(1) : offered}`}
            aria-pressed={offered === amount}
            onClick={() => {
              amountText.value = formatDecimal(offered)
            }}
            {...tapsAbout('predefined_amount', String(offered))}
          >
            {shown(offered)}
          </Button>
        ))}
      </div>
      <TextField
        field={amountText}
        kind="decimal"
        shape={typedAmount}
        name="amount_field"
        label={t('ext.refueling.at_pump.setup.step_1.amount_hint', { min: shown(min), max: shown(max) })}
        suffix={amountText.value && <span aria-hidden="true">{currencySymbol()}</span>}
      />
      <SubmitButton form={form} name="next_button">
        {t('ext.refueling.at_pump.setup.step_1.button')}
      </SubmitButton>
    </FormView>
  )
}

function Details({ model }: Props) {
  const { pump, amount, currency, payment, points, place } = model
  return (
    <RefuelingTransactionDetailsView
      pumpNumber={pump.value ?? 0}
      amount={amount && amount / 100}
      currency={currency}
      payment={{ field: payment.field, notice: payment.state?.message }}
      points={place && { field: points, ...place }}
    />
  )
}

const PayView = ({ model }: Props) => (
  <>
    <RefuelingPriceSummaryView amount={model.amount && model.amount / 100} currency={model.currency} />
    <PaymentMethodButton
      method={model.payment.field.value}
      name="next_button"
      busy={model.payment.isChecking}
      incomplete={!model.payment.isReady}
      onClick={() => model.pay()}
    >
      {t('ext.refueling.at_pump.setup.step_2.button')}
    </PaymentMethodButton>
  </>
)

export const ExtRefuelingAtPumpSetupScreen = defineScreen({
  model: (args: RefuelingAtPumpSetupArguments) => new ExtRefuelingAtPumpSetupScreenModel(args),
  title: titleOf,
  titleAtOnce: true,
  top: ({ model }) => <ProgressBar ratio={model.progress} label={titleOf(model)} />,
  body: ({ model }) => (model.isFirst ? <RefuelingPumpAndAmountStepView model={model} /> : <Details model={model} />),
  panel: ({ model }) =>
    model.isFirst ? (
      <ViewKey value="refueling_at_pump_setup_pump_step">
        <AmountView model={model} />
      </ViewKey>
    ) : (
      <PayView model={model} />
    ),
})
