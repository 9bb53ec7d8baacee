/** Where a member goes on whose order was paid, or not, after the app had ended. Who sells orders registers it. */
export class AfterOrderPayment {
  readonly show: (orderId: number, paid: boolean) => Promise<void>

  constructor(show: AfterOrderPayment['show']) {
    this.show = show
  }
}
