import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { StepsScreenModel } from '../../core/ui/screens/stepsScreenModel'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { PaymentChoice } from '../payments/paymentChoice'
import type { PaymentMethod } from '../payments/paymentMethod'
import { paymentAuthorization } from '../payments/routes'
import { walletToken } from '../payments/wallets/walletToken'
import type { RefuelingStatusArguments } from './routes'

/** What the wallet has confirmed, and with which method. */
export interface Confirmed {
  method: PaymentMethod
  digitalPaymentToken?: string
}

/** First what is paid for, then with what: the same at the pump and at the till. */
export abstract class RefuelingSetupModel extends StepsScreenModel<'choice' | 'payment'> {
  readonly payment = new PaymentChoice(this)
  /** From here on nothing more is sent. */
  #begun: number | undefined

  constructor() {
    super(['choice', 'payment'])
  }

  override load(): void | Promise<void> {
    // Nobody waits for it while he chooses what he pays for.
    const methods = this.payment.watch().subscribe()
    this.own(() => methods.unsubscribe())
    // At the pump the network is too slow to fetch these when they are to show.
    services.get(NavigationService).prepare(this.status, paymentAuthorization)
  }

  /** What the member sees on the screen, in minor units; null: nobody knows what is to be paid. */
  protected abstract get price(): { amount: number; currency: string } | null

  /** What must be sure before the member is asked for his money. Where it costs more by now, he may not want it so. */
  protected async prepare() {
    return true
  }

  /** The id of what he is paying for already: then nothing more is sent. */
  protected async findRunning(): Promise<number | null> {
    return null
  }

  /** Answers the id of what is paid for from here on. */
  protected abstract send(confirmed: Confirmed): Promise<number>

  /** What the wallet says that he pays for. */
  protected readonly purpose?: TextKey

  /** What he should do until that is known. */
  protected abstract readonly paying: TextKey

  protected abstract readonly status: Route<RefuelingStatusArguments>

  async pay() {
    const { payment } = this
    if (this.#begun !== undefined) return this.#follow(this.#begun)
    if (!this.price || payment.isChecking) return
    const method = await payment.confirm()
    if (!method) return
    await this.act(async () => {
      // It is asked while he confirms: the network may be slow.
      const running = this.findRunning()
      if (!(await services.get(LocalAuthorizationService).confirm())) return
      if (!(await this.prepare())) return
      const digitalPaymentToken = await walletToken({ method, ...this.price!, label: this.purpose && t(this.purpose) })
      if (digitalPaymentToken === null) return
      this.#begun = (await running) ?? (await this.send({ method, digitalPaymentToken }))
    }, t(this.paying))
    if (this.#begun !== undefined) await this.#follow(this.#begun)
  }

  /** Nothing leads back to the button. Whoever has gone on meanwhile has to know of it too. */
  #follow(mobileTransactionId: number) {
    const args = { mobileTransactionId, startedFromSetup: true }
    const place = this.isDisposed ? 'onTop' : 'insteadOfTop'
    return services.get(NavigationService).openPage({ route: this.status, args, place })
  }
}
