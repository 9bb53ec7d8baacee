import { catchError, firstValueFrom, of } from 'rxjs'
import { repetitionOf } from '../../../core/changes/spend'
import { showErrorDialog, showQuestion } from '../../../core/dialogs/dialogs'
import { formatPrice, type PricePart } from '../../../core/format/price'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { LocalAuthorizationService } from '../../authorization/localAuthorization'
import type { ExtCouponDatabaseModel } from '../../coupons/coupon'
import { Address } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import { chooseDeliveryAddress } from '../../customer/DeliveryAddressCard'
import { OrdersRepository } from '../../orders/ordersRepository'
import { ordersList } from '../../orders/routes'
import { agree } from '../../payments/agree'
import { payFor } from '../../payments/pay'
import { PaymentChoice } from '../../payments/paymentChoice'
import { paymentCharge } from '../../payments/routes'
import { rewardsBasketSuccess } from '../routes'
import { type BasketLine, costsMoney, pointsParts, priceParts } from './basket'
import { BasketRepository } from './basketRepository'
import { BasketScreenModel } from './basketScreenModel'
import { placeRedemption } from './placeRedemption'
import type { RedemptionRequest, RedemptionResult } from './redemption'
import { showOrdered } from './showOrdered'

const navigation = () => services.get(NavigationService)

/** What an order needs besides the basket, and the order itself. */
export class BasketSummaryScreenModel extends BasketScreenModel {
  readonly payment = new PaymentChoice(this, () => this.needsPayment)
  readonly coupons = new Field<readonly ExtCouponDatabaseModel[]>([])
  readonly deliveryAddress = new Field<Address | null>(null)
  readonly comment = new Field<string | null>(null)
  #ordered = false

  override load() {
    // First: his address can be there at once.
    for (const field of [this.coupons, this.deliveryAddress]) this.own(field.subscribe(() => this.price()))
    super.load()
    this.watch(
      services
        .get(CustomerService)
        .watchCustomer()
        .pipe(catchError(() => of(null))),
      (customer) => {
        if (this.deliveryAddress.value || !customer?.address?.street) return
        const { firstName, lastName, address } = customer
        this.deliveryAddress.value = new Address({ ...address, firstName, lastName, additionalInfo: null })
      },
    )
    this.watch(this.payment.watch(), () => undefined)
    navigation().prepare(paymentCharge, rewardsBasketSuccess)
    // An order whose answer is lost is found by what is new, and another phone may have ordered the same a moment ago.
    services
      .get(OrdersRepository)
      .refreshOrders()
      .catch(() => undefined)
  }

  /** What has been ordered stays here until the member is led away. */
  protected override take(lines: readonly BasketLine[]) {
    if (!this.#ordered) super.take(lines)
  }

  get needsDeliveryAddress() {
    return this.lines.some(({ reward }) => reward.deliveryMethod === 'H')
  }

  get needsPayment() {
    return this.totals ? (this.totals.moneyAmount ?? 0) > 0 : costsMoney(this.lines)
  }

  get isComplete() {
    if (this.needsDeliveryAddress && !this.deliveryAddress.value) return false
    return !this.needsPayment || this.payment.isReady
  }

  /** Nothing can be ordered yet, or any more. */
  get isChecking() {
    return this.#ordered || this.isOrdering || this.isPricing || this.payment.isChecking
  }

  protected override get request(): RedemptionRequest {
    return {
      lines: this.lines,
      coupons: this.coupons.value.map(({ couponNumber }) => couponNumber),
      deliveryAddress: this.deliveryAddress.value,
      paymentMethod: this.needsPayment ? 'CC' : 'PD',
      comment: this.comment.value,
    }
  }

  /** Asks for what is still missing, then whether all is right, and places the order. */
  async order(): Promise<void> {
    if (this.#ordered || !this.lines.length) return
    if (this.needsDeliveryAddress && !this.deliveryAddress.value) return chooseDeliveryAddress(this.deliveryAddress)
    if (this.isChecking || (this.needsPayment && !(await this.payment.confirm()))) return
    if (!this.totals || this.isChecking) return
    const message = this.#question()
    // While he reads, the back end says whether that still holds.
    const shown = priceParts(this.totals)
    this.price({ again: true })
    // And what has been ordered by now: what came from another phone isn't taken for this one when its answer is lost.
    services.get(OrdersRepository).rereadOrders()
    const asked = performance.now()
    const labels = {
      confirmLabel: t('rewards.basket_summary.confirmation.send'),
      cancelLabel: t('rewards.basket_summary.confirmation.cancel'),
    }
    if (!message || !(await showQuestion({ message, ...labels }))) return
    // Who has let it lie has read an old price, and a network that failed while he read may be back.
    if (this.refusal !== null || performance.now() - asked > 10_000) this.price({ again: true })
    const agreed = await agree(shown, () => this.#priceNow())
    // Money may be due only now.
    if (!agreed || (this.needsPayment && !(await this.payment.confirm()))) return
    if (!(await this.settle())) await this.#place(agreed)
  }

  async #priceNow() {
    await this.until(() => !this.isPricing)
    return this.refusal === null && this.totals ? priceParts(this.totals) : null
  }

  #question(): string | null {
    if (!this.totals) return null
    const { pointTypes, points, moneyAmount } = this.totals
    const texts = {
      points: formatPrice(
        pointsParts(pointTypes, points).filter((part) => part.points),
        { absolute: true },
      ),
      money: formatPrice([{ money: moneyAmount ?? 0 }], { absolute: true }),
    }
    if (!moneyAmount) return t('rewards.basket_summary.confirmation.question.points', texts)
    return t(`rewards.basket_summary.confirmation.question.${texts.points ? 'points_and_money' : 'money'}`, texts)
  }

  async #place(agreed: readonly PricePart[]) {
    let placed: RedemptionResult | undefined
    await this.act(async () => {
      if (!(await services.get(LocalAuthorizationService).confirm())) return
      this.#ordered = true
      try {
        placed = await placeRedemption(this.request)
      } catch (error) {
        this.#ordered = false
        this.take(await firstValueFrom(services.get(BasketRepository).watchStoredBasket()))
        throw error
      }
    })
    if (!placed) return
    const { orderId, transactionId, moneyAmount } = placed
    const paid = await payFor({
      transactionName: 'REDEMPTION',
      transactionId,
      orderId,
      moneyAmount,
      agreed,
      method: this.payment.field.value,
      successMessage: t('rewards.basket_summary.success.message'),
    })
    await showOrdered(orderId, paid)
    showErrorDialog(await repetitionOf(placed))
  }

  /** It may have been placed: that shows among the orders. */
  protected override async leadAway() {
    await navigation().openFirst()
    await navigation().pushNamed(ordersList)
  }
}
