import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { type Close, defineSheet } from '../../core/ui/sheet'
import { AuthorizationApi } from './authorizationApi'
import { BiometricsService } from './biometrics'
import { LoginRefusedException } from './errors'
import { logIn } from './login'
import { type LoginKind, loginKinds, loginLabel } from './loginKinds'
import { PartnerAccountsModel, PartnerButtons } from './partnerAccounts'
import styles from './partnerAccounts.module.css'
import { authorization } from './routes'
import type { SocialProvider } from './socialSignIn'

class AuthorizationOptionsModel extends PartnerAccountsModel {
  kinds: readonly LoginKind[] = []
  canUnlock = false

  override load() {
    super.load()
    Promise.all([loginKinds(), services.get(BiometricsService).status()]).then(
      ([kinds, { available, enabled }]) => {
        this.kinds = kinds
        this.canUnlock = available && enabled
        this.changed()
      },
      () => undefined,
    )
  }

  async logInWithBiometrics() {
    await this.act(async () => {
      const credentials = await services.get(BiometricsService).read()
      if (!credentials) return
      try {
        await logIn({ method: 'biometry', getToken: () => services.get(AuthorizationApi).login(credentials) })
      } catch (error) {
        if (!this.help(error)) throw error
      }
    })
  }

  choose(provider: SocialProvider) {
    return this.signInWith(provider)
  }

  protected help(error: unknown) {
    if (error instanceof LoginRefusedException) showErrorDialog(error, t('authorization.login.invalid_credentials'))
    return error instanceof LoginRefusedException
  }
}

/** The ways to log in, where the platform has no brand's. */
export const AuthorizationOptionsSheet = defineSheet({
  model: (_: void, close: Close<void>) => new AuthorizationOptionsModel(close),
  title: () => t('authorization.options.title'),
  body: ({ model, close }) => (
    <div className={styles.options}>
      <Button
        name="credentials_login_button"
        onClick={() => {
          close()
          services.get(NavigationService).pushNamed(authorization)
        }}
      >
        {loginLabel(model.kinds, 'authorization.options.login')}
      </Button>
      {model.canUnlock && (
        <Button name="biometry_login_button" look="outlined" onClick={() => model.logInWithBiometrics()}>
          {t('core.biometrics.general')}
        </Button>
      )}
      <PartnerButtons model={model} purpose="login" separator="authorization.options.separator" />
    </div>
  ),
})
