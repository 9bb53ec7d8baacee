import { HapticService } from '../../core/device/haptics'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NoDataError, UnclearOutcomeException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { paymentAuthorization } from '../payments/routes'
import { transactionDetails } from '../transactions/routes'
import { refreshAfterRefueling } from './afterRefueling'
import { isBankAsking } from './atPumpStates'
import type { Refueling } from './refueling'
import { RefuelingRepository } from './refuelingRepository'
import type { RefuelingStatusArguments } from './routes'
import { noteRefueling, type RefuelingPage } from './runningRefueling'

const repository = () => services.get(RefuelingRepository)

/** Follows one refuelling to its end. In between, the member's bank has to agree. */
export abstract class RefuelingStatusModel extends VyrScreenModel {
  /** The page says at once that it waits. */
  override busy = false
  refueling: Refueling | null = null
  #isEnded = false
  /** The page that follows the payment, and leads to the bank where that asks the member. */
  #paymentPage: 'unopened' | 'open' | 'closed' | 'left' = 'unopened'

  /** The statuses after which nothing more comes. */
  protected abstract readonly ends: readonly string[]
  protected abstract readonly type: 'PREPAYMENT' | 'INDOOR'

  constructor(protected readonly args: RefuelingStatusArguments) {
    super()
    this.follow({ ask: () => this.#look(), every: 2000, isDecided: () => this.#isEnded || !!this.error })
  }

  /** His session may have ended, and with it the note for the next start: at the log-in he reads where to look. */
  override dispose() {
    super.dispose()
    if (this.#isEnded || services.get(VyrAuthorizationService).isAuthorized) return
    const place = this.type === 'INDOOR' ? 'refueling.indoor' : 'ext.refueling.at_pump'
    showErrorDialog(new UnclearOutcomeException(t(`${place}.setup.unclear`)))
  }

  override get analyticsItem() {
    const type = this.type === 'INDOOR' ? 'Refueling indoor' : 'Refueling at pump'
    return { type, value: String(this.args.mobileTransactionId) }
  }

  /** What the phone knows already; from then on it follows. */
  override async load() {
    const { mobileTransactionId: transactionId } = this.args
    noteRefueling({ type: this.type, transactionId })
    this.refueling ??= await repository().storedRefueling(transactionId)
  }

  async #look() {
    const refueling = await repository().currentRefueling(this.args.mobileTransactionId)
    if (this.isDisposed) return
    if (!refueling) {
      noteRefueling(null)
      return this.fail(new NoDataError('No such refuelling'))
    }
    const elsewhere = await this.goesOnAt(refueling)
    if (elsewhere) return this.#giveWayTo(elsewhere)
    const isEnded = this.ends.includes(refueling.status ?? '')
    if (isEnded) await refreshAfterRefueling(refueling)
    if (this.isDisposed) return
    this.refueling = refueling
    // Until then, what was known before he answered would ask him again.
    if (this.#paymentPage === 'closed') this.#paymentPage = 'left'
    this.took(refueling)
    if (isEnded) this.end(refueling)
    else if (refueling.status === 'PENDING' && refueling.paymentId && this.#paymentPage === 'unopened') this.openBank()
    this.changed()
  }

  /** The page that takes the place of this one; null: none does. */
  protected async goesOnAt(_refueling: Refueling): Promise<RefuelingPage | null> {
    return null
  }

  async #giveWayTo(page: RefuelingPage) {
    if (!(await this.untilSeen())) return
    // What is followed there is noted there.
    noteRefueling(null)
    await services.get(NavigationService).openPage({ ...page, place: 'insteadOfTop' })
  }

  /** Each time that something may have changed. */
  protected took(_refueling: Refueling) {}

  protected end({ status }: Refueling) {
    this.#isEnded = true
    noteRefueling(null)
    services.find(HapticService)?.play(status === 'FINISHED' ? 'success' : 'error')
    repository().rereadPendingRefueling()
    repository().rereadTransactions()
  }

  /** Until the money is set aside; once unasked, and whenever the member wants to answer his bank after all. */
  async openBank() {
    if (this.#paymentPage === 'open') return
    const resumedAction = this.#paymentPage === 'unopened' ? this.args.authorizationAction : undefined
    const operationType = this.type === 'INDOOR' ? 'RefuelingIndoor' : 'RefuelingAtPump'
    const args = { paymentId: this.refueling!.paymentId, operationType, resumedAction }
    this.#paymentPage = 'open'
    await this.act(async () => {
      const opened = services.get(NavigationService).openPage({ route: paymentAuthorization, args, transition: 'none' })
      // It answers when it closes.
      const closed = opened.then((page) => page?.answer)
      closed
        .catch(() => undefined)
        .then(() => {
          this.#paymentPage = 'closed'
        })
      await opened
    })
  }

  /** Not before he has left the page that sends him there: its own button would come to lie over this one's. */
  get awaitsBank() {
    return this.#paymentPage === 'left' && !!this.refueling && isBankAsking(this.refueling)
  }

  goHome() {
    return services.get(NavigationService).openFirst()
  }

  showDetails() {
    const { loyaltyTransactionId, transactionId } = this.refueling!
    const itemId = `${loyaltyTransactionId ?? 0}-${transactionId}`
    return services.get(NavigationService).pushNamed(transactionDetails, { transactionId: 0, itemId })
  }
}
