import { Subject } from 'rxjs'
import { showQuestion } from '../../../core/dialogs/dialogs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ApiValidationException } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Picture } from '../../../core/ui/Picture'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import { type Close, defineSheet } from '../../../core/ui/sheet'
import { AuthorizationApi } from '../../authorization/authorizationApi'
import { BiometricsService } from '../../authorization/biometrics'
import { logIn } from '../../authorization/login'
import { authorization } from '../../authorization/routes'
import {
  availableProviders,
  codeOf,
  MissingCustomerDataException,
  type SocialProvider,
  signInAt,
} from '../../authorization/socialSignIn'
import { registrationInit } from '../../registration/routes'
import styles from './ExtAuthorizationOptionsSheet.module.css'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { helpWithLogin } from './loginProblems'

class ExtAuthorizationOptionsModel extends VyrScreenModel {
  providers: readonly SocialProvider[] = []
  readonly close: Close<void>
  /** Another sign-in begins, or the sheet has gone: nobody waits for the last one any more. */
  readonly #end = new Subject<void>()

  constructor(close: Close<void>) {
    super()
    this.close = close
  }

  /** The member has saved his log-in behind his face or finger. */
  canUnlock = false

  override load() {
    this.own(() => this.#end.next())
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
    // The password always works, so nothing waits for the others, and nothing is said when they can't be had.
    availableProviders().then(
      (providers) => {
        this.providers = providers
        this.busy = false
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
        if (!helpWithLogin(error, credentials.login)) throw error
      }
    })
  }

  async signInWith(provider: SocialProvider) {
    this.#end.next()
    const answer = await signInAt(provider, this.#end)
    if (!answer) return
    await this.act(async () => {
      try {
        const code = codeOf(answer)
        if (code === null) return
        const request = { token: code, type: provider.channel }
        await logIn({ method: 'social', getToken: () => services.get(AuthorizationApi).loginWithSocial(request) })
      } catch (error) {
        if (error instanceof MissingCustomerDataException || error instanceof ApiValidationException)
          this.#offerRegistration()
        else if (!helpWithLogin(error)) throw error
      }
    })
  }

  async #offerRegistration() {
    const register = await showQuestion({
      title: t('ext.registration.errors.missing_data.title'),
      message: t('ext.registration.errors.missing_data.message'),
      confirmLabel: t('ext.registration.errors.missing_data.sign_up'),
      cancelLabel: t('ext.registration.errors.missing_data.cancel'),
    })
    if (!register) return
    this.close()
    services.get(NavigationService).pushNamed(registrationInit)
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
      {model.providers.length > 0 && (
        <>
          <p className={styles.or}>{t('ext.authorization.options.separator')}</p>
          {model.providers.map((provider) => (
            <Button
              key={provider.channel}
              name={`${provider.name}_social_login_button`}
              look="provider"
              onClick={() => model.signInWith(provider)}
            >
              <Picture name={`${provider.name}/sign_in_icon`} size={24} />
              {t(provider.label)}
            </Button>
          ))}
        </>
      )}
    </div>
  ),
})
