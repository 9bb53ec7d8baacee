import { formatAddress } from '../../core/format/address'
import { currencySymbol, formatMoney } from '../../core/format/money'
import { t } from '../../core/translations/texts'
import { FormView } from '../../core/ui/fields/FormView'
import { FormContext } from '../../core/ui/fields/form'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { TextField } from '../../core/ui/fields/TextField'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { Icon } from '../../core/ui/pictures/Icon'
import { defineScreen } from '../../core/ui/screens/screen'
import { ViewKey } from '../../core/ui/viewKey'
import { PaymentMethodButton } from '../payments/PaymentMethodButton'
import styles from './atPumpSetup.module.css'
import { PumpCarousel } from './PumpCarousel'
import { RefuelingAtPumpSetupScreenModel } from './platformAtPumpSetupModel'
import { RefuelingPriceSummaryView, RefuelingTransactionDetailsView } from './RefuelingTransactionDetailsView'
import { typedAmount } from './refuelingAmountValidator'
import type { RefuelingAtPumpSetupArguments } from './routes'

interface Props {
  model: RefuelingAtPumpSetupScreenModel
}

const texts = 'refueling.at_pump.setup'

function Pumps({ model: { station, pump, pumps, form } }: Props) {
  const address = station?.address && formatAddress(station.address, { includePostalCode: true, separator: ', ' })
  return (
    <div className={styles.pumps}>
      {address && (
        <p className={styles.place}>
          <Icon name="refueling/location_pin" size={20} />
          {address}
        </p>
      )}
      <FormContext value={form}>
        <PumpCarousel field={pump} pumps={pumps} texts={texts} />
      </FormContext>
    </div>
  )
}

function Amount({ model: { form, amountText, amount, currency, isReserved } }: Props) {
  const reserved = amount === null ? '' : formatMoney(amount / 100, { currency })
  return (
    <FormView form={form} className={styles.amount}>
      {isReserved ? (
        <>
          <h2>
            {t(`${texts}.step_1.reserved_amount`)} {reserved}
          </h2>
          <p>{t(`${texts}.step_1.reserved_amount_info`, { amount: reserved })}</p>
        </>
      ) : (
        <>
          <h2>{t(`${texts}.step_1.amount`)}</h2>
          <TextField
            field={amountText}
            kind="decimal"
            shape={typedAmount}
            name="amount_field"
            label={t(`${texts}.step_1.amount_hint`)}
            suffix={amountText.value && <span aria-hidden="true">{currencySymbol()}</span>}
          />
        </>
      )}
      <SubmitButton form={form} name="next_button">
        {t(`${texts}.step_1.button`)}
      </SubmitButton>
    </FormView>
  )
}

const Details = ({ model: { pump, amount, currency, payment, coupons } }: Props) => (
  <RefuelingTransactionDetailsView
    pumpNumber={pump.value ?? 0}
    amount={amount && amount / 100}
    currency={currency}
    payment={{ field: payment.field, notice: payment.state?.message }}
    coupons={{ field: coupons }}
    texts={texts}
  />
)

const Pay = ({ model }: Props) => (
  <>
    <RefuelingPriceSummaryView
      amount={model.amount && model.amount / 100}
      currency={model.currency}
      discount={model.discount}
      isReserved={model.isReserved}
      texts={texts}
    />
    <PaymentMethodButton
      method={model.payment.field.value}
      name="next_button"
      view="pay_button"
      busy={model.payment.isChecking}
      incomplete={!model.payment.isReady}
      onClick={() => model.pay()}
    >
      {t(`${texts}.step_2.button`)}
    </PaymentMethodButton>
  </>
)

/** The platform's way to a pump. */
export const RefuelingAtPumpSetupScreen = defineScreen({
  model: (args: RefuelingAtPumpSetupArguments) => new RefuelingAtPumpSetupScreenModel(args),
  title: `${texts}.title`,
  titleAtOnce: true,
  top: ({ model }) => <ProgressBar ratio={model.progress} label={t(`${texts}.title`)} />,
  body: ({ model }) => (model.isFirst ? <Pumps model={model} /> : <Details model={model} />),
  panel: ({ model }) =>
    model.isFirst ? (
      <ViewKey value="refueling_at_pump_setup_pump_step">
        <Amount model={model} />
      </ViewKey>
    ) : (
      <Pay model={model} />
    ),
})
