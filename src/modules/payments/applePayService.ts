/** Apple's wallet. This app isn't registered for it, so it is never offered. */
export class ApplePayService {
  async isAvailable() {
    return false
  }
}
