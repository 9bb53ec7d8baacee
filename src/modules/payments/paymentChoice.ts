import { catchError, map, of } from 'rxjs'
import { services } from '../../core/services'
import { Field } from '../../core/ui/fields/field'
import { checkPaymentMethod, type WalletPaymentState } from './checkPaymentMethod'
import { byUse } from './describePaymentMethod'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'

/** How the member pays for what a screen is about: the usual way, until he chooses another. */
export class PaymentChoice {
  readonly field = new Field<PaymentMethod | null>(null)
  /** Whether it can pay here; null until that is known. */
  state: WalletPaymentState | null = null
  readonly #changed: () => void
  readonly #isDue: () => boolean

  /** Where nothing is to be paid, nobody asks whether it could be. */
  constructor(changed: () => void, isDue = () => true) {
    this.#changed = changed
    this.#isDue = isDue
    this.field.subscribe(() => this.check())
  }

  get isChecking() {
    return this.#isDue() && !!this.field.value && !this.state
  }

  get isReady() {
    return !!this.field.value && this.state?.ready === true
  }

  /** What can be chosen. One that has been removed elsewhere is no longer the choice. */
  watch() {
    const methods = services.get(PaymentsRepository).watchMethods()
    return methods.pipe(
      catchError(() => of([])),
      map((all) => {
        const chosen = this.field.value
        if (!chosen) this.field.value = all.toSorted(byUse)[0] ?? null
        else if (!all.some(({ methodId }) => methodId === chosen.methodId)) this.field.value = null
      }),
    )
  }

  /** The newest choice counts, however late the answer about an older one comes. */
  async check() {
    const method = this.field.value
    this.state = null
    this.#changed()
    if (!method || !this.#isDue()) return
    const state = await checkPaymentMethod(method)
    if (method !== this.field.value) return
    this.state = state
    this.#changed()
  }
}
