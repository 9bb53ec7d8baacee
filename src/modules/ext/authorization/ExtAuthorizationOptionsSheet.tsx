import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { type Close, defineSheet } from '../../../core/ui/sheet'
import { BiometricsService } from '../../authorization/biometrics'
import { logIn } from '../../authorization/login'
import { PartnerAccountsModel, PartnerButtons } from '../../authorization/partnerAccounts'
import styles from '../../authorization/partnerAccounts.module.css'
import { authorization } from '../../authorization/routes'
import type { SocialProvider } from '../../authorization/socialSignIn'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { helpWithLogin } from './loginProblems'

class ExtAuthorizationOptionsModel extends PartnerAccountsModel {
  /** The member has saved his log-in behind his face or finger. */
  canUnlock = false

  override load() {
    super.load()
    services
      .get(BiometricsService)
      .status()
      .then(
        ({ available, enabled }) => {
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
    const api = services.get(ExtAuthorizationApi)
    await this.act(async () => {
      const credentials = await services.get(BiometricsService).read()
      if (!credentials) return
      const getToken = async () => {
        await api.checkLogin(credentials.login)
        return api.login(credentials)
      }
      try {
        await logIn({ method: 'biometry', getToken })
      } catch (error) {
        if (!helpWithLogin(error, credentials)) throw error
      }
    })
  }

  choose(provider: SocialProvider) {
    return this.signInWith(provider)
  }

  protected help(error: unknown) {
    return helpWithLogin(error)
  }
}

export const ExtAuthorizationOptionsSheet = defineSheet({
  model: (_: void, close: Close<void>) => new ExtAuthorizationOptionsModel(close),
  title: () => t('ext.authorization.options.title'),
  body: ({ model }) => (
    <div className={styles.options}>
      <Button name="credentials_login_button" onClick={() => model.logInWithPassword()}>
        {t('ext.authorization.options.email')}
      </Button>
      {model.canUnlock && (
        <Button name="biometry_login_button" look="outlined" onClick={() => model.logInWithBiometrics()}>
          {t('ext.customer.profile.security.biometrics_login', { method: t('core.biometrics.general') })}
        </Button>
      )}
      <PartnerButtons model={model} purpose="login" separator="ext.authorization.options.separator" />
    </div>
  ),
})
