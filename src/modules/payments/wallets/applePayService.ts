/** Apple's wallet. This app isn't registered for it, so it is never offered. */
export class ApplePayService {
  static readonly standard = () => new ApplePayService()

  async isAvailable() {
    return false
  }
}
