/** Where a member goes on whose payment for an order has ended away from the page that began it. Who sells orders registers it. */
export class AfterOrderPayment {
  readonly show: (orderId: number, paid: boolean) => Promise<void>
  /** He is at something else now: the next start leads him there. */
  readonly showLater: (orderId: number) => Promise<void>

  constructor({ show, showLater }: AfterOrderPayment) {
    this.show = show
    this.showLater = showLater
  }
}
