import { firstValueFrom, from, type Observable } from 'rxjs'
import { showActions, showErrorDialog } from '../../core/dialogs/dialogs'
import { registrationOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { SecurityQuestionsRepository } from '../../core/reference/securityQuestions'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Field, SecretField } from '../../core/ui/fields/field'
import { FieldValidator } from '../../core/ui/fields/fieldValidator'
import { Form } from '../../core/ui/fields/form'
import { PasswordField } from '../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { TextField } from '../../core/ui/fields/TextField'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import { AuthorizationApi } from './authorizationApi'
import { BiometricsService } from './biometrics'
import { LoginRefusedException } from './errors'
import { LoginForm } from './LoginForm'
import { logIn } from './login'
import { type LoginKind, loginField, loginKinds, loginLabel } from './loginKinds'
import {
  authorizationForgotPassword,
  authorizationForgotPasswordSecurityQuestions,
  type LoginArguments,
} from './routes'

const questions = () => services.get(SecurityQuestionsRepository).questions

class AuthorizationScreenModel extends VyrScreenModel {
  /** As long as nobody knows by what the programme knows its members, by their address. */
  kinds: readonly LoginKind[] = []
  readonly login: Field
  readonly password = new SecretField('', new FieldValidator())
  readonly useBiometrics = new Field(false)
  hasBiometrics = false
  readonly form = new Form(() => this.act(() => this.#logIn()))

  readonly #kinds: Observable<readonly LoginKind[]>

  constructor({ title, message, login = '' }: LoginArguments) {
    super()
    const kinds = loginKinds()
    this.login = new Field(
      login,
      kinds.then((all) => loginField(all).validator),
    )
    this.#kinds = from(kinds)
    if (message) showSnackbar(message, { title, delay: 200 })
  }

  override load() {
    // Whoever has forgotten his password won't want to wait for them.
    questions()
      .refreshIfOld()
      .catch(() => undefined)
    this.watchBeside(from(services.get(BiometricsService).isAvailable()), (available) => {
      this.hasBiometrics = available
      this.useBiometrics.value = available
    })
    this.watchBeside(this.#kinds, (kinds) => {
      this.kinds = kinds
    })
  }

  async recover() {
    const navigation = services.get(NavigationService)
    const asked = await firstValueFrom(sideValue(questions().watch(), []))
    const ways = [
      {
        label: t('authorization.login.forgot_password.email'),
        name: 'forgot_password_email',
        opens: authorizationForgotPassword,
      },
      {
        label: t('authorization.login.forgot_password.security_questions'),
        name: 'forgot_password_security_questions',
        opens: authorizationForgotPasswordSecurityQuestions,
      },
    ]
    const way = asked.some(({ status }) => status === 'A')
      ? await showActions({
          title: t('authorization.login.forgot_password.message'),
          items: ways,
          cancelLabel: t('authorization.login.forgot_password.cancel'),
        })
      : ways[0]
    if (way) await navigation.pushNamed(way.opens)
  }

  async #logIn() {
    const credentials = { login: this.login.value, password: this.password.value }
    try {
      await logIn({
        method: 'credentials',
        getToken: () => services.get(AuthorizationApi).login(credentials),
        credentials: this.useBiometrics.value ? credentials : undefined,
      })
    } catch (error) {
      if (!(error instanceof LoginRefusedException)) throw error
      showErrorDialog(error, { title: t('authorization.login.invalid_credentials') })
    }
  }
}

/** The whole log-in on one page. */
export const AuthorizationScreen = defineScreen({
  model: (args: LoginArguments | void) => new AuthorizationScreenModel(args ?? {}),
  title: 'authorization.login.title',
  public: true,
  kind: 'form',
  body: ({ model }) => (
    <LoginForm
      form={model.form}
      headline={t('authorization.login.welcome')}
      message={t('authorization.login.message')}
      register={t('authorization.login.register')}
      onRegister={() => services.get(NavigationService).showSheet(registrationOptions)}
    >
      <TextField
        name="login_field"
        label={loginLabel(model.kinds, 'authorization.login.login')}
        kind={loginField(model.kinds).kind}
        autoComplete="username"
        autoFocus
        field={model.login}
      />
      <PasswordField
        name="password_field"
        label={t('authorization.login.password')}
        autoComplete="current-password"
        field={model.password}
      />
      {model.hasBiometrics && (
        <SwitchRow name="biometrics_switch" field={model.useBiometrics}>
          {t('authorization.login.biometrics', { method: t('core.biometrics.general') })}
        </SwitchRow>
      )}
      <Button name="forgot_password_button" look="text" onClick={() => model.recover()}>
        {t('authorization.login.forgot_password.action')}
      </Button>
    </LoginForm>
  ),
  panel: ({ model }) => (
    <SubmitButton name="login_button" form={model.form}>
      {t('authorization.login.action')}
    </SubmitButton>
  ),
})
