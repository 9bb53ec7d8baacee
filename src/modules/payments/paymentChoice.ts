import { catchError, map, merge, of } from 'rxjs'
import type { Changing } from '../../core/changing'
import { networkReturns } from '../../core/device/connectivity'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { Field } from '../../core/ui/fields/field'
import { checkPaymentMethod, type WalletPaymentState } from './checkPaymentMethod'
import { byUse } from './describePaymentMethod'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { paymentMethodChoose } from './routes'

interface Checked {
  method: PaymentMethod
  state: WalletPaymentState | null
}

/** How the member pays for what a screen is about: the usual way, until he chooses another. */
export class PaymentChoice {
  readonly field = new Field<PaymentMethod | null>(null)
  /** The one that was last asked about, and the answer. */
  #checked: Checked | undefined
  readonly #screen: Changing
  readonly #isDue: () => boolean

  /** Where nothing is to be paid, nobody asks whether it could be: only once the screen says that it is due. */
  constructor(screen: Changing, isDue = () => true) {
    this.#screen = screen
    this.#isDue = isDue
    const look = () => {
      const method = this.field.value
      if (method && method !== this.#checked?.method && this.#isDue()) this.#check(method)
    }
    this.field.subscribe(look)
    screen.subscribe(look)
  }

  /** Whether the chosen one can pay here; null until that is known. */
  get state() {
    return this.#checked?.method === this.field.value ? this.#checked!.state : null
  }

  get isChecking() {
    return this.#isDue() && !!this.field.value && !this.state
  }

  get isReady() {
    return this.state?.ready === true
  }

  /** What can be chosen. One that has been removed elsewhere is no longer the choice. */
  watch() {
    const methods = services.get(PaymentsRepository).watchMethods()
    const choosing = methods.pipe(
      catchError(() => of([])),
      map((all) => {
        const chosen = this.field.value
        if (!chosen) this.field.value = all.toSorted(byUse)[0] ?? null
        else if (!all.some(({ methodId }) => methodId === chosen.methodId)) this.field.value = null
      }),
    )
    // Whether it can pay couldn't be asked without a network.
    const asking = networkReturns().pipe(
      map(() => {
        if (this.state?.ready === false) this.#check(this.field.value!)
      }),
    )
    return merge(choosing, asking)
  }

  /** Lets the member choose. The same one again: what couldn't be asked before may be answered now. */
  async choose() {
    const before = this.field.value
    const chosen = await services.get(NavigationService).showSheet(paymentMethodChoose, { selected: before?.methodId })
    if (!chosen) return
    if (chosen.methodId !== before?.methodId) this.field.value = chosen
    else if (!this.isReady) await this.#check(before)
  }

  /** At the tap that pays: the method, or null where the member has to choose another first. */
  async confirm(): Promise<PaymentMethod | null> {
    // What couldn't be asked with poor reception may be answered now.
    if (this.field.value && !this.isReady) await this.#check(this.field.value)
    if (this.isReady) return this.field.value
    this.choose()
    return null
  }

  /** The newest choice counts, however late the answer about an older one comes. */
  async #check(method: PaymentMethod) {
    const checked: Checked = { method, state: null }
    this.#checked = checked
    this.#screen.changed()
    checked.state = await checkPaymentMethod(method)
    this.#screen.changed()
  }
}
