import { logger } from '../../core/device/logger'
import { services } from '../../core/services'

const log = logger('WalletService')

export class CardWalletOptions {
  static readonly standard = () => new CardWalletOptions()

  readonly isOffered: boolean = false
}

/** Whether a card can go into the phone's own wallet. The programme issues no passes for one yet. */
export class WalletService {
  static readonly standard = () => new WalletService()

  async isAvailable() {
    try {
      return services.get(CardWalletOptions).isOffered
    } catch (error) {
      log.severe('Wallet check is available failed', error)
      return false
    }
  }
}
