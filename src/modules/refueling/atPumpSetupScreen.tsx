import type { ComponentProps, ComponentType } from 'react'
import { formatAddress } from '../../core/format/address'
import { currencySymbol } from '../../core/format/money'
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
import type { AtPumpSetupModel } from './atPumpSetupModel'
import { PumpCarousel } from './PumpCarousel'
import {
  type AtPumpSetupTexts,
  RefuelingPriceSummaryView,
  RefuelingTransactionDetailsView,
} from './RefuelingTransactionDetailsView'
import { typedAmount } from './refuelingAmountValidator'
import type { RefuelingAtPumpSetupArguments } from './routes'

/** What tells the editions of the set-up at the pump apart. */
interface Edition<M extends AtPumpSetupModel> {
  model: (args: RefuelingAtPumpSetupArguments) => M
  texts: AtPumpSetupTexts
  title: (model: M) => string
  carousel: Pick<ComponentProps<typeof PumpCarousel>, 'titles' | 'optional'>
  /** How much, at the foot. */
  amount: ComponentType<{ model: M }>
  /** What makes it cheaper. */
  extras: ComponentType<{ model: M }>
  /** What the total is, and what goes off it. */
  total: (model: M) => Pick<ComponentProps<typeof RefuelingPriceSummaryView>, 'label' | 'discount'>
}

interface AmountFieldProps {
  model: AtPumpSetupModel
  label: string
}

/** Takes euros and cents, whichever sign the keyboard has between them. */
export const AmountField = ({ model: { amountText, currency }, label }: AmountFieldProps) => (
  <TextField
    field={amountText}
    kind="decimal"
    shape={typedAmount}
    name="amount_field"
    label={label}
    suffix={amountText.value && <span aria-hidden="true">{currencySymbol({ currency })}</span>}
  />
)

interface Props<M extends AtPumpSetupModel> {
  model: M
  edition: Edition<M>
}

function RefuelingPumpAndAmountStepView<M extends AtPumpSetupModel>({ model, edition: { carousel } }: Props<M>) {
  const { station, pump, pumps, form } = model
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
        <PumpCarousel field={pump} pumps={pumps} {...carousel} />
      </FormContext>
    </div>
  )
}

const AmountView = <M extends AtPumpSetupModel>({ model, edition: { texts, amount: Amount } }: Props<M>) => (
  <ViewKey value="refueling_at_pump_setup_pump_step">
    <FormView form={model.form} className={styles.amount}>
      <Amount model={model} />
      <SubmitButton form={model.form} name="next_button">
        {t(`${texts}.step_1.button`)}
      </SubmitButton>
    </FormView>
  </ViewKey>
)

const PaymentStep = <M extends AtPumpSetupModel>({ model, edition: { texts, extras: Extras } }: Props<M>) => (
  <RefuelingTransactionDetailsView
    texts={texts}
    pumpNumber={model.pump.value ?? 0}
    amount={model.amount}
    currency={model.currency}
    payment={{ field: model.payment.field, notice: model.payment.state?.message }}
  >
    <Extras model={model} />
  </RefuelingTransactionDetailsView>
)

const PayView = <M extends AtPumpSetupModel>({ model, edition: { texts, total } }: Props<M>) => (
  <>
    <RefuelingPriceSummaryView {...total(model)} amount={model.amount} currency={model.currency} />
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

/** First the pump and the amount, then how to pay for it. */
export const atPumpSetupScreen = <M extends AtPumpSetupModel>(edition: Edition<M>) =>
  defineScreen<M, RefuelingAtPumpSetupArguments>({
    model: edition.model,
    title: edition.title,
    titleAtOnce: true,
    top: ({ model }) => <ProgressBar ratio={model.progress} label={edition.title(model)} />,
    body: ({ model }) =>
      model.isFirst ? (
        <RefuelingPumpAndAmountStepView model={model} edition={edition} />
      ) : (
        <PaymentStep model={model} edition={edition} />
      ),
    panel: ({ model }) =>
      model.isFirst ? <AmountView model={model} edition={edition} /> : <PayView model={model} edition={edition} />,
  })
