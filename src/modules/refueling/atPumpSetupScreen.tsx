import type { ComponentProps, ComponentType } from 'react'
import { currencySymbol } from '../../core/format/money'
import { lookup, t } from '../../core/translations/texts'
import { FormView } from '../../core/ui/fields/FormView'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { TextField } from '../../core/ui/fields/TextField'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { PageSheet } from '../../core/ui/screens/PageSheet'
import { CardsSkeleton } from '../../core/ui/screens/Skeletons'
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
import { StationPlace } from './StationPlace'

/** What tells the editions of the set-up at the pump apart. */
interface Edition<M extends AtPumpSetupModel> {
  model: (args: RefuelingAtPumpSetupArguments) => M
  texts: AtPumpSetupTexts
  title: (model: M) => string
  carousel: Pick<ComponentProps<typeof PumpCarousel>, 'titles' | 'optional' | 'look'>
  /** How much. */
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

const RefuelingPumpAndAmountStepView = <M extends AtPumpSetupModel>({
  model,
  edition: { texts, carousel, amount: Amount },
}: Props<M>) => (
  <FormView form={model.form} className={styles.step}>
    <PageSheet
      data-key="refueling_amount_scroll_key"
      className={styles.amount}
      above={
        <div className={styles.pumps}>
          <StationPlace station={model.station} label={lookup(`${texts}.step_1.location`)} />
          <PumpCarousel field={model.pump} pumps={model.pumps} {...carousel} />
        </div>
      }
    >
      <ViewKey value="refueling_at_pump_setup_pump_step">
        <Amount model={model} />
      </ViewKey>
    </PageSheet>
  </FormView>
)

const NextView = <M extends AtPumpSetupModel>({ model, edition: { texts } }: Props<M>) => (
  <SubmitButton form={model.form} name="next_button">
    {t(`${texts}.step_1.button`)}
  </SubmitButton>
)

const PaymentStep = <M extends AtPumpSetupModel>({ model, edition: { texts, extras: Extras } }: Props<M>) => (
  <RefuelingTransactionDetailsView
    texts={texts}
    station={model.station}
    pumpNumber={model.pump.value ?? 0}
    amount={model.amount}
    currency={model.currency}
    payment={{ choice: model.payment }}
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
    // The pumps, and the amount.
    loading: () => <CardsSkeleton cards={[[{ height: 300 }], [1, { height: 48 }]]} />,
    body: ({ model }) =>
      model.isFirst ? (
        <RefuelingPumpAndAmountStepView model={model} edition={edition} />
      ) : (
        <PaymentStep model={model} edition={edition} />
      ),
    panel: ({ model }) =>
      model.isFirst ? <NextView model={model} edition={edition} /> : <PayView model={model} edition={edition} />,
  })
