import { PreferencesService } from '../../../core/device/storage'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Field, SecretField } from '../../../core/ui/fields/field'
import { FieldValidator } from '../../../core/ui/fields/fieldValidator'
import { Form } from '../../../core/ui/fields/form'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { AuthorizationApi } from '../../authorization/authorizationApi'
import { BiometricsService } from '../../authorization/biometrics'
import { LoginForm } from '../../authorization/LoginForm'
import { logIn } from '../../authorization/login'
import { authorizationForgotPassword } from '../../authorization/routes'
import { registrationInit } from '../../registration/routes'
import { helpWithLogin } from './loginProblems'

class ExtAuthorizationPasswordScreenModel extends VyrScreenModel {
  readonly login: string
  readonly password = new SecretField('', new FieldValidator())
  readonly useBiometrics = new Field(false)
  readonly form = new Form(() => this.act(() => this.#logIn()))

  constructor(login: string) {
    super()
    this.login = login
    this.#preset()
  }

  /** A newcomer has chosen already, at his registration. */
  async #preset() {
    const wanted = await services
      .get(PreferencesService)
      .get('BiometricsWanted')
      .catch(() => null)
    this.useBiometrics.value = (wanted ?? true) && (await services.get(BiometricsService).isAvailable())
  }

  async #logIn() {
    const credentials = { login: this.login, password: this.password.value }
    try {
      await logIn({
        method: 'credentials',
        getToken: () => services.get(AuthorizationApi).login(credentials),
        credentials: this.useBiometrics.value ? credentials : undefined,
      })
      await services
        .get(PreferencesService)
        .set('BiometricsWanted', null)
        .catch(() => undefined)
    } catch (error) {
      if (!helpWithLogin(error, { login: this.login })) throw error
    }
  }
}

export const ExtAuthorizationPasswordScreen = defineScreen({
  model: ({ login }: { login: string }) => new ExtAuthorizationPasswordScreenModel(login),
  title: 'authorization.login.title',
  public: true,
  kind: 'form',
  body: ({ model }) => (
    <LoginForm
      form={model.form}
      headline={t('ext.authorization.password.welcome')}
      message={t('ext.authorization.password.message')}
      noAccount={t('ext.authorization.password.no_account')}
      register={t('ext.authorization.password.register')}
      onRegister={() => services.get(NavigationService).pushNamed(registrationInit)}
    >
      {/* Where the phone keeps passwords, it needs to see whose this one is. */}
      <input type="email" autoComplete="username" value={model.login} readOnly hidden />
      <PasswordField
        name="password_field"
        label={t('ext.authorization.password.password')}
        autoComplete="current-password"
        autoFocus
        field={model.password}
      />
      <SwitchRow name="biometrics_switch" field={model.useBiometrics}>
        {t('ext.authorization.password.biometrics', { method: t('core.biometrics.general') })}
      </SwitchRow>
      <Button
        name="forgot_password_button"
        look="text"
        onClick={() => services.get(NavigationService).pushNamed(authorizationForgotPassword)}
      >
        {t('ext.authorization.password.forgot_password')}
      </Button>
    </LoginForm>
  ),
  panel: ({ model }) => (
    <SubmitButton name="login_button" form={model.form}>
      {t('ext.authorization.password.action')}
    </SubmitButton>
  ),
})
