import { showErrorDialog, showSuccessSheet } from '../../../core/dialogs/dialogs'
import { UnclearOutcomeException } from '../../../core/errors'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { orderDetails } from '../../orders/routes'
import { RewardsRepository } from '../rewardsRepository'
import { type BasketLine, type BasketTotals, totalsOf } from './basket'
import { BasketRepository } from './basketRepository'
import { isOrdering, settleSentOrder } from './placeRedemption'
import { type RedemptionRequest, redemptionBody } from './redemption'

/** The basket with what it costs. The back end works that out, anew for each change. */
export class BasketScreenModel extends VyrScreenModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  lines: readonly BasketLine[] = []
  totals: BasketTotals | null = null
  /** The newest answer is still to come: what shows may no longer be true. */
  isPricing = false
  /** The next order waits until it is known what has become of the last one. */
  isOrdering = false
  /** Why it can't be ordered so. */
  refusal: unknown = null
  #asked = ''
  #asking = new AbortController()

  override load() {
    this.watch(services.get(BasketRepository).watchBasket(), (lines) => {
      this.take(lines)
    })
    this.watch(isOrdering, (isOrdering) => {
      this.isOrdering = isOrdering
    })
    this.own(() => {
      this.#asking.abort()
      this.#asked = ''
    })
    this.settle()
  }

  override async refresh() {
    await services.get(RewardsRepository).refreshRewards()
    this.retry()
  }

  retry() {
    this.settle()
    return this.price({ again: true })
  }

  protected take(lines: readonly BasketLine[]) {
    this.lines = lines
    this.price()
  }

  protected get request(): RedemptionRequest {
    return { lines: this.lines }
  }

  /** Only the answer to the newest question counts. */
  async price({ again = false } = {}) {
    const question = this.lines.length ? JSON.stringify(redemptionBody(this.request)) : ''
    if (question === this.#asked && !again) return
    this.#asked = question
    this.#asking.abort()
    this.#asking = new AbortController()
    const { signal } = this.#asking
    this.refusal = null
    this.isPricing = this.isMember && !!question
    if (!this.isPricing) this.totals = question ? totalsOf(this.lines) : null
    this.changed()
    if (!this.isPricing) return
    try {
      const totals = await services.get(BasketRepository).redeem(this.request, { simulate: true, signal })
      if (!signal.aborted) this.totals = totals
    } catch (error) {
      if (!signal.aborted) this.refusal = error
    }
    if (signal.aborted) return
    this.isPricing = false
    this.changed()
  }

  /** Whether the last order, whose answer never came, has turned out to be placed, or may be: that was this basket. */
  protected async settle() {
    if (!this.isMember) return false
    const found = await settleSentOrder().catch((error) => error instanceof UnclearOutcomeException && 'unclear')
    if (!found || found === 'unclear') return !!found
    const { orderId, moneyAmount } = found.placed
    // What is still to be paid is paid there.
    if (found.isNews && moneyAmount && orderId !== null)
      services.get(NavigationService).pushNamed(orderDetails, { orderId })
    else if (found.isNews) showSuccessSheet(t('rewards.basket_summary.success.message'))
    return true
  }

  changeQuantity(line: BasketLine, quantity: number) {
    const by = quantity - line.item.quantity
    return services.get(BasketRepository).changeQuantity(line, by).catch(showErrorDialog)
  }

  async remove(line: BasketLine) {
    const removed = await this.act(() => services.get(BasketRepository).removeBasketLine(line))
    if (removed) showSuccessSheet(t('rewards.basket.remove_success'))
  }
}
