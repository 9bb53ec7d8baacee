import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import type { AuthorizationTokenDto, LoginCredentials } from './authorizationApi'
import { BiometricsService } from './biometrics'
import { WrongLoginOrPasswordException } from './errors'
import { logIn } from './login'
import type { LoginKind } from './loginKinds'
import { PartnerAccountsModel, PartnerButtons } from './partnerAccounts'
import styles from './partnerAccounts.module.css'
import { authorization } from './routes'
import type { SocialProvider } from './socialSignIn'

interface Edition {
  /** Where its texts are. */
  texts: 'authorization.options' | 'ext.authorization.options'
  kinds: () => Promise<readonly LoginKind[]>
  /** On the way with a password. */
  label: (kinds: readonly LoginKind[]) => string
  /** On the way with a face or a finger. */
  unlockLabel: () => string
  getToken: (credentials: LoginCredentials) => Promise<AuthorizationTokenDto>
  /** Opens what helps a member who can't log in. False: this error is none of those. */
  help: (error: unknown, credentials?: LoginCredentials) => boolean
}

class AuthorizationOptionsModel extends PartnerAccountsModel {
  kinds: readonly LoginKind[] = []
  /** The member has saved his log-in behind his face or finger. */
  canUnlock = false
  readonly #edition: Edition

  constructor(edition: Edition, close: Close<void>) {
    super(close)
    this.#edition = edition
  }

  override load() {
    super.load()
    Promise.all([this.#edition.kinds(), services.get(BiometricsService).status()]).then(
      ([kinds, { available, enabled }]) => {
        this.kinds = kinds
        this.canUnlock = available && enabled
        this.changed()
      },
      () => undefined,
    )
  }

  logInWithPassword() {
    this.close()
    services.get(NavigationService).pushNamed(authorization)
  }

  async logInWithBiometrics() {
    const { getToken, help } = this.#edition
    await this.act(async () => {
      const credentials = await services.get(BiometricsService).read()
      if (!credentials) return
      try {
        await logIn({ method: 'biometry', getToken: () => getToken(credentials) })
      } catch (error) {
        // The password has changed since. Tried again and again, the old one would lock the account.
        if (error instanceof WrongLoginOrPasswordException) {
          await services.get(BiometricsService).clear()
          this.canUnlock = false
        }
        if (!help(error, credentials)) throw error
      }
    })
  }

  choose(provider: SocialProvider) {
    return this.signInWith(provider)
  }

  protected help(error: unknown) {
    return this.#edition.help(error)
  }
}

/** The ways to log in. */
export const authorizationOptionsSheet = (edition: Edition) =>
  defineSheet({
    model: (_: void, close: Close<void>) => new AuthorizationOptionsModel(edition, close),
    title: () => t(`${edition.texts}.title`),
    closable: true,
    body: ({ model }) => (
      <div className={styles.options}>
        <Button name="credentials_login_button" view="credentials_button" onClick={() => model.logInWithPassword()}>
          {edition.label(model.kinds)}
        </Button>
        {model.canUnlock && (
          <Button
            name="biometry_login_button"
            view="biometry_button"
            look="outlined"
            onClick={() => model.logInWithBiometrics()}
          >
            {edition.unlockLabel()}
          </Button>
        )}
        <PartnerButtons model={model} purpose="login" separator={`${edition.texts}.separator`} />
      </div>
    ),
  })
