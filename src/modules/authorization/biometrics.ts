import { type BiometricAuthException, type BiometricPrompt, BiometricStorage } from '../../core/device/biometricStorage'
import { logger } from '../../core/device/logger'
import { type BiometricKind, MissingPluginException, Phone } from '../../core/device/phone'
import { KeychainService } from '../../core/device/storage'
import { ToldException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { LoginCredentials } from './authorizationApi'
import { biometricsFlags } from './forgetBiometrics'

const log = logger('BiometricsService')

export class BiometricsException extends ToldException {}

export interface BiometricsStatus {
  available: boolean
  kinds: readonly BiometricKind[]
  credentialsSaved: boolean
  /** The member wants to log in with them. */
  enabled: boolean
}

/** Keeps a member's log-in where only his face or finger gets at it. */
export class BiometricsService {
  static readonly standard = () => new BiometricsService()

  readonly #storage = services.get(BiometricStorage)
  readonly #keychain = services.get(KeychainService)

  async status(): Promise<BiometricsStatus> {
    const credentialsSaved = await this.#isSet('VyrCredentialsSaved')
    return {
      available: await this.isAvailable(),
      kinds: (await services.get(Phone).locks()).biometrics,
      credentialsSaved,
      enabled: credentialsSaved && (await this.#isSet('VyrCredentialsUseBiometrics')),
    }
  }

  /** Never fails: nobody needs them to register or to log in. */
  async isAvailable() {
    try {
      return (await this.#storage.canAuthenticate()) === 'success'
    } catch (error) {
      if (!(error instanceof MissingPluginException)) log.severe('Biometrics available check', error)
      return false
    }
  }

  /** After a log-in. The member may still say no, and a failure is none of the log-in. */
  async save({ login, password }: LoginCredentials) {
    try {
      // Whatever comes of it, what another member has saved opens nothing any more.
      await this.#choose(false)
      if (await this.#write(JSON.stringify({ login, password, programCode: null }))) await this.#choose(true)
    } catch (error) {
      log.severe('Failed to save authorization credentials for biometrics', error)
    }
  }

  /** null: nothing is saved, or the member gave up. */
  async read(): Promise<LoginCredentials | null> {
    const stored = await this.#read().catch(() => null)
    if (!stored) return null
    const { login, password } = JSON.parse(stored) as LoginCredentials
    if (typeof login !== 'string' || typeof password !== 'string')
      throw new BiometricsException(t('core.errors.biometrics.general'))
    return { login, password }
  }

  /** They have just opened a session. */
  async confirmSaved() {
    await this.#choose(true).catch((error) =>
      log.severe('Failed to save authorization credentials saved in keychain', error),
    )
  }

  /** Where something is saved, only its owner may switch. */
  async setUseBiometrics(enabled: boolean) {
    try {
      if ((await this.#isSet('VyrCredentialsSaved')) && !(await this.#read().catch(() => null))) return
      await this.#keychain.set('VyrCredentialsUseBiometrics', enabled ? '1' : null)
    } catch (error) {
      throw this.#failed('Biometrics setting', error)
    }
  }

  /** Never fails: what can't be deleted is no longer offered, so it opens nobody's account. */
  async clear() {
    const fail = (error: unknown) => log.severe('Failed to clear biometrics authorization', error)
    const saved = await this.#isSet('VyrCredentialsSaved').catch(() => true)
    await this.#choose(false).catch(fail)
    if (!saved) return
    await this.#storage
      .init()
      .then(() => this.#storage.delete())
      .catch((error) => !(error instanceof MissingPluginException) && fail(error))
  }

  async #read() {
    if (!(await this.isAvailable())) return null
    try {
      await this.#storage.init()
      return await this.#storage.read(this.#prompt(t('authorization.biometrics.credentials_read')))
    } catch (error) {
      if ((error as BiometricAuthException).code === 'userCanceled') return null
      throw this.#failed('Biometrics get credentials', error)
    }
  }

  async #write(content: string) {
    if (!(await this.isAvailable())) return false
    try {
      await this.#storage.init()
      await this.#storage.write(content, this.#prompt(t('authorization.biometrics.credentials_save')))
      return true
    } catch (error) {
      if (['userCanceled', 'canceled'].includes((error as BiometricAuthException).code)) return false
      throw this.#failed('Biometrics save credentials', error)
    }
  }

  #prompt = (description: string): BiometricPrompt => ({
    title: t('authorization.biometrics.credentials_title'),
    description,
    negativeButton: t('core.common.cancel'),
  })

  #failed(what: string, cause: unknown) {
    log.severe(what, cause)
    return new BiometricsException(t('core.errors.biometrics.general'), { cause })
  }

  async #isSet(flag: 'VyrCredentialsSaved' | 'VyrCredentialsUseBiometrics') {
    return (await this.#keychain.get(flag)) === '1'
  }

  async #choose(saved: boolean) {
    for (const flag of biometricsFlags) await this.#keychain.set(flag, saved ? '1' : null)
  }
}
