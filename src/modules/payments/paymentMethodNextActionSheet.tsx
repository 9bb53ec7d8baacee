import { Phone } from '../../core/device/phone'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { errorSheet } from '../../core/dialogs/routes'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Animation } from '../../core/ui/pictures/Animation'
import { Icon } from '../../core/ui/pictures/Icon'
import { Ring } from '../../core/ui/Spinner'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import { sayAdded } from './addPaymentMethod'
import { nameOf } from './describePaymentMethod'
import { edition, say } from './edition'
import { openNextAction } from './openNextAction'
import styles from './PaymentMethodLabel.module.css'
import { PaymentsRepository } from './paymentsRepository'
import type { PaymentMethodNextActionArguments } from './routes'

/** Follows a new card until the member's bank has said yes or no. */
class PaymentMethodNextActionSheetModel extends VyrScreenModel {
  readonly #args: PaymentMethodNextActionArguments
  readonly #close: Close<void>
  #isDecided = false

  constructor(args: PaymentMethodNextActionArguments, close: Close<void>) {
    super()
    this.#args = args
    this.#close = close
    this.follow({ ask: () => this.#look(), every: 2000, isDecided: () => this.#isDecided })
    if (this.hasPage && services.get(Phone).mayOpen()) this.openBank()
  }

  override get analyticsItem() {
    return { type: edition().itemType, value: this.#args.methodId }
  }

  /** Without one, the bank asks nothing and only takes its time. */
  get hasPage() {
    return !!this.#args.nextActionUrl
  }

  openBank() {
    const { nextActionType, nextActionUrl = null } = this.#args
    return this.act(() =>
      openNextAction({ nextActionType, nextActionUrl }).catch((error) => {
        showErrorDialog(error, { source: { type: 'Payment tokenization' } })
      }),
    )
  }

  async #look() {
    const payments = services.get(PaymentsRepository)
    const method = await payments.currentMethod(this.#args.methodId)
    if (this.#isDecided || this.isDisposed || (method && method.status !== 'ACTIVE')) return
    this.#isDecided = true
    payments.refreshMethods().catch(() => undefined)
    this.#close()
    if (method) return sayAdded(nameOf(method))
    services.get(NavigationService).showSheet(errorSheet, {
      title: say('methods.add.error.title'),
      error: say('methods.add.error.message'),
      actionLabel: say('methods.add.error.action'),
    })
  }
}

export const paymentMethodNextActionSheet = defineSheet({
  model: (args: PaymentMethodNextActionArguments, close: Close<void>) =>
    new PaymentMethodNextActionSheetModel(args, close),
  title: () => say('methods.next_action.title'),
  closable: true,
  body: ({ model }) => {
    const { isAnimated } = edition()
    return (
      <div className={styles.waiting}>
        {isAnimated ? (
          <div className={styles.film} data-key="payment_method_next_action_sheet_loading_animation">
            <Animation name="core/loading_small" size={40} loop until={<Ring size={40} />} />
          </div>
        ) : (
          <Icon name="ext/payment_method_loading_small" size={40} />
        )}
        <p>{say('methods.next_action.message')}</p>
        {!isAnimated && <Ring size={40} />}
        {model.hasPage && (
          <Button name="bank_button" look="outlined" onClick={() => model.openBank()}>
            {t('payments.bank.open')}
          </Button>
        )}
      </div>
    )
  },
})
