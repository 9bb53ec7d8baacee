import { map } from 'rxjs'
import { showQuestion, showSuccessSheet } from '../../core/dialogs/dialogs'
import { NoDataError } from '../../core/errors'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { Field } from '../../core/ui/fields/field'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { Picture } from '../../core/ui/pictures/Picture'
import { PageBody } from '../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Close } from '../../core/ui/screens/sheet'
import { SwitchesScreenModel } from '../../core/ui/screens/switchesScreenModel'
import { TapArea } from '../../core/ui/TapArea'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { expiryOf, isWallet, nameOf, pictureOf } from './describePaymentMethod'
import { edition, keyed, say } from './edition'
import styles from './PaymentMethodDetailsScreen.module.css'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'

const texts = 'methods.details'

class PaymentMethodDetailsScreenModel extends SwitchesScreenModel {
  method: PaymentMethod | null = null
  readonly isDefault = new Field(false)
  readonly #id: string
  readonly #close: Close<void>
  #isRemoving = false

  constructor({ methodId }: { methodId: string }, close: Close<void>) {
    super()
    this.#id = methodId
    this.#close = close
  }

  override get analyticsItem() {
    return { type: edition().itemType, value: this.#id }
  }

  override load() {
    const stored = services.get(PaymentsRepository).method.watch(this.#id)
    this.watch(stored, (method) => {
      if (this.#isRemoving) return
      if (!method) throw new NoDataError('No such payment method')
      this.method = method
    })
    this.keep(this.isDefault, stored.pipe(map((method) => method?.isDefault === true)), (isDefault) =>
      this.#setDefault(isDefault),
    )
  }

  override async refresh() {
    await services.get(PaymentsRepository).method.refresh(this.#id)
  }

  async #setDefault(isDefault: boolean) {
    await services.get(PaymentsRepository).setDefaultPaymentMethod(this.#id, isDefault)
    if (isDefault) showSuccessSheet(say(`${texts}.default_success`, { name: nameOf(this.method!) }))
    return true
  }

  async remove() {
    const name = nameOf(this.method!)
    const question = {
      title: say(`${texts}.remove_question.title`),
      message: say(`${texts}.remove_question.message`, { name }),
      confirmLabel: say(`${texts}.remove_question.confirm`),
      cancelLabel: say(`${texts}.remove_question.cancel`),
      destructive: true,
    }
    if (!(await showQuestion(question))) return
    this.#isRemoving = true
    let confirmed = false
    const done = await this.act(async () => {
      confirmed = await services.get(LocalAuthorizationService).confirm()
      if (confirmed) await services.get(PaymentsRepository).deletePaymentMethod(this.#id)
    })
    if (done && confirmed) {
      this.#close()
      showSuccessSheet(say(`${texts}.remove_success`, { name }))
    }
    this.#isRemoving = false
  }
}

/** "MASTERCARD" → "Mastercard" */
const issuerOf = ({ identifier }: PaymentMethod) =>
  identifier && identifier.charAt(0).toUpperCase() + identifier.slice(1).toLowerCase()

const CardFacts = ({ method }: { method: PaymentMethod }) => (
  <>
    <LabelRow view="card_issuer" label={say(`${texts}.card_issuer`)} value={issuerOf(method)} />
    <LabelRow
      view="card_number"
      label={say(`${texts}.card_number`)}
      value={method.last4 && `••• ••• ••• ${method.last4}`}
    />
    <LabelRow view="validation_date" label={say(`${texts}.validation_date`)} value={expiryOf(method)} />
  </>
)

function WalletFacts({ method }: { method: PaymentMethod }) {
  const name = nameOf(method)
  return (
    <div className={styles.wallet} data-key="payment_method_details_screen_wallet_widget">
      <Picture name={pictureOf(method)!} />
      <strong>{say(`${texts}.wallet.title`, { name })}</strong>
      <p>{say(`${texts}.wallet.message`, { name })}</p>
    </div>
  )
}

export const PaymentMethodDetailsScreen = defineScreen({
  model: (args: { methodId: string }, close) => new PaymentMethodDetailsScreenModel(args, close),
  title: ({ method }) => (method && isWallet(method) ? nameOf(method) : say(`${texts}.title`)),
  titleAtOnce: true,
  loading: () => <FactsSkeleton cards={[4]} />,
  body: ({ model }) => {
    const method = model.method!
    return (
      <PageBody>
        <SectionCard>
          {isWallet(method) ? <WalletFacts method={method} /> : <CardFacts method={method} />}
          <div className={styles.usual}>
            <SwitchRow
              field={model.isDefault}
              busy={model.actionInProgress}
              name="set_default_switch"
              {...keyed('payment_method_details_switch_item_widget_switch')}
            >
              {say(`${texts}.defaults`)}
            </SwitchRow>
          </div>
        </SectionCard>
        <Card className={styles.card}>
          <TapArea
            name="delete_button"
            view="remove_button"
            className={styles.remove}
            onClick={() => model.remove()}
            {...keyed('payment_method_details_action_item_widget')}
          >
            {say(`${texts}.remove`)}
          </TapArea>
        </Card>
      </PageBody>
    )
  },
})
