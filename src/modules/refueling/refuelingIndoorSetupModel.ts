import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NoDataError } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { CurrenciesRepository } from '../../core/reference/currencies'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Location } from '../locations/location'
import { LocationsRepository } from '../locations/locationsRepository'
import { agree } from '../payments/agree'
import { isUnanswered, payAtTill } from './payForFuel'
import type { Refueling } from './refueling'
import { RefuelingRepository } from './refuelingRepository'
import { type Confirmed, RefuelingSetupModel } from './refuelingSetupModel'
import { type RefuelingIndoorSetupArguments, refuelingIndoorStatus } from './routes'
import { pageOf } from './runningRefueling'

const repository = () => services.get(RefuelingRepository)

/** The code at the till says what is to be paid. */
export class RefuelingIndoorSetupScreenModel extends RefuelingSetupModel {
  refueling: Refueling | null = null
  station: Location | null = null
  protected readonly status = refuelingIndoorStatus
  protected readonly paying = 'refueling.indoor.setup.paying'
  readonly #id: number | undefined
  #defaultCurrency: string | null = null
  /** Nobody has answered his payment, and it may still come. */
  #mayBePaid = false

  constructor({ mobileTransactionId }: RefuelingIndoorSetupArguments) {
    super()
    this.#id = mobileTransactionId
    if (mobileTransactionId !== undefined) this.forward()
    // Lest he pays in cash as well.
    const isDecided = () => !this.#mayBePaid || this.actionInProgress
    this.follow({ ask: () => this.refresh(), every: 3000, isDecided })
  }

  override get analyticsItem() {
    return { type: 'Refueling indoor setup', value: this.#id?.toString() }
  }

  override async load() {
    super.load()
    this.watchBeside(services.get(CurrenciesRepository).watchDefaultCurrency(), (currency) => {
      this.#defaultCurrency = currency?.code ?? null
    })
    if (this.#id !== undefined) await this.#find(this.#id)
  }

  override async refresh() {
    if (this.refueling) await this.#find(this.refueling.transactionId)
  }

  /** What the camera sees, or what was typed. Answers whether it can be paid. */
  async submitCode([code = '']: readonly string[]) {
    let found: Refueling | null = null
    const isAsked = await this.act(async () => {
      found = await repository().findIndoorTransaction(code)
    })
    if (!isAsked) return false
    if (!found) {
      const invalid = 'refueling.indoor.setup.invalid_code'
      await showErrorDialog(t(`${invalid}.message`), { title: t(`${invalid}.title`) })
      return false
    }
    repository().rereadPendingRefueling()
    if (await this.#take(found)) this.forward()
    return true
  }

  /** The way back leads out: another code is another purchase. */
  override mayLeave() {
    return !this.actionInProgress
  }

  get price() {
    const amount = this.refueling?.finalAmount ?? this.refueling?.amount
    const currency = this.refueling?.currency ?? this.#defaultCurrency
    return amount && currency ? { amount, currency } : null
  }

  /** The till may have listed more since he read it. */
  protected override async prepare() {
    const price = () => [{ money: this.price!.amount / 100, currency: this.price!.currency }]
    const now = async () => {
      const isToPay = await this.#find(this.refueling!.transactionId)
      return isToPay && this.price ? price() : null
    }
    return !!(await agree(price(), now))
  }

  /** Here it shows once he has paid after all: home would tell him only at the next start. Another tap looks first. */
  protected override leadAway() {
    this.#mayBePaid = true
  }

  protected send({ method, digitalPaymentToken }: Confirmed) {
    return payAtTill(this.refueling!, { paymentMethodId: method.methodId, digitalPaymentToken })
  }

  async #find(id: number) {
    const found = await repository().currentRefueling(id)
    if (!found) throw new NoDataError('No such purchase')
    return this.#take(found)
  }

  /**
   * Whether it is to be paid as he has read it; otherwise the member sees what has become of it: another phone may have
   * paid it, or the cashier has taken cash.
   */
  async #take(refueling: Refueling) {
    if (this.isDisposed) return false
    const { transactionId, type, isToPay, standing } = refueling
    if (type === 'PREPAYMENT' || !isToPay || (this.refueling && this.refueling.standing !== standing)) {
      // It leads back here if there is still something to pay.
      const page = pageOf({ transactionId, type: type ?? 'INDOOR' })
      if (await this.untilSeen()) await services.get(NavigationService).openPage({ ...page, place: 'insteadOfTop' })
      return false
    }
    this.refueling = refueling
    this.#mayBePaid = await isUnanswered(refueling)
    this.changed()
    if (refueling.location && !this.station)
      this.watchBeside(services.get(LocationsRepository).watchByCode(refueling.location), (station) => {
        this.station = station
      })
    return true
  }
}
