import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { choosePaymentMethod } from '../payments/PaymentMethodSelectorCard'
import { PaymentChoice } from '../payments/paymentChoice'
import type { PaymentMethod } from '../payments/paymentMethod'
import { walletToken } from '../payments/walletToken'
import type { RefuelingStatusArguments } from './routes'

/** What the wallet has confirmed, and with which method. */
export interface Confirmed {
  method: PaymentMethod
  digitalPaymentToken?: string
}

/** First what is paid for, then with what: the same at the pump and at the till. */
export abstract class RefuelingSetupModel extends StepsScreenModel<'choice' | 'payment'> {
  readonly payment = new PaymentChoice(() => this.changed())
  #isPaid = false

  constructor() {
    super(['choice', 'payment'])
  }

  override load(): void | Promise<void> {
    this.watch(this.payment.watch(), () => undefined)
  }

  /** What the member sees on the screen, in minor units; null: nobody knows what is to be paid. */
  protected abstract get price(): { amount: number; currency: string } | null

  /** What must be sure before the member is asked for his money. */
  protected async prepare() {}

  /** Answers the id of what is paid for from here on. */
  protected abstract send(confirmed: Confirmed): Promise<number>

  protected abstract readonly status: Route<RefuelingStatusArguments>

  async pay() {
    const { payment, price } = this
    const method = payment.field.value
    if (this.#isPaid || !price || payment.isChecking) return
    if (!method || !payment.isReady) return choosePaymentMethod(payment.field)
    let mobileTransactionId: number | undefined
    await this.act(async () => {
      if (!(await services.get(LocalAuthorizationService).confirm())) return
      await this.prepare()
      const digitalPaymentToken = await walletToken({ method, ...price })
      if (digitalPaymentToken === null) return
      mobileTransactionId = await this.send({ method, digitalPaymentToken })
      this.#isPaid = true
    })
    // Nothing leads back to the button.
    if (mobileTransactionId !== undefined && !this.isDisposed)
      await services.get(NavigationService).replaceNamed(this.status, { mobileTransactionId, startedFromSetup: true })
  }
}
