import { logger } from '../../core/device/logger'
import { Phone, UnlockException } from '../../core/device/phone'
import { KeychainService } from '../../core/device/storage'
import { ToldException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'

const log = logger('LocalAuthorizationService')
const flag = 'VyrLocalAuthorizationEnabled'

/** Before what costs money or can't be undone, the phone asks who is holding it, if the member wants that. */
export class LocalAuthorizationService {
  static readonly standard = () => new LocalAuthorizationService()

  async isAvailable() {
    try {
      const { biometrics, secured } = await services.get(Phone).locks()
      return secured || biometrics.length > 0
    } catch (error) {
      log.severe('Local authorization check error', error)
      throw error
    }
  }

  async isEnabled() {
    return (await services.get(KeychainService).get(flag)) === '1'
  }

  /** Whether what the member asked for may go on. */
  async confirm() {
    return !(await this.isEnabled()) || this.#ask(t('authorization.local.reason'))
  }

  /** Switching it off takes the member himself. */
  async setEnabled(enabled: boolean) {
    if (!(await this.isAvailable())) return
    if (enabled || (await this.#ask(t('authorization.local.disable_reason'))))
      await services.get(KeychainService).set(flag, enabled ? '1' : '')
  }

  async #ask(reason: string) {
    try {
      return await services.get(Phone).unlock(reason)
    } catch (error) {
      // A phone without any lock can't keep its owner out.
      if (error instanceof UnlockException && error.reason === 'notConfigured') return true
      log.severe('Local authorization error', error)
      const isLocked = error instanceof UnlockException && error.reason === 'locked'
      const text = isLocked
        ? 'core.errors.local_authorization.locked'
        : 'authorization.errors.local_authorization_unavailable'
      throw new ToldException(t(text), { cause: error })
    }
  }
}
