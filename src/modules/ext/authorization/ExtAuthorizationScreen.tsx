import { showQuestion } from '../../../core/dialogs/dialogs'
import { registrationOptions } from '../../../core/navigation/guestSheets'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { showSnackbar } from '../../../core/ui/screens/snackbar'
import { WrongLoginOrPasswordException } from '../../authorization/errors'
import { LoginForm } from '../../authorization/LoginForm'
import { extAuthorizationPassword, type LoginArguments } from '../../authorization/routes'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { helpWithLogin } from './loginProblems'

class ExtAuthorizationScreenModel extends VyrScreenModel {
  readonly email: Field
  readonly form = new Form(() => this.act(() => this.#checkLogin(this.email.value)))

  constructor({ title, message, login = '' }: LoginArguments) {
    super()
    this.email = new Field(login, services.get(FormValidators).email())
    if (message) showSnackbar(message, { title, delay: 200 })
  }

  async #checkLogin(login: string) {
    const navigation = services.get(NavigationService)
    try {
      await services.get(ExtAuthorizationApi).checkLogin(login)
      if (!this.isDisposed) await navigation.pushNamed(extAuthorizationPassword, { login })
    } catch (error) {
      if (error instanceof WrongLoginOrPasswordException) this.#offerRegistration()
      else if (!helpWithLogin(error, { login })) throw error
    }
  }

  async #offerRegistration() {
    const register = await showQuestion({
      title: t('ext.authorization.errors.email_not_found.title'),
      message: t('ext.authorization.errors.email_not_found.message'),
      confirmLabel: t('ext.authorization.errors.email_not_found.sign_up'),
      cancelLabel: t('ext.authorization.errors.email_not_found.cancel'),
      source: { type: 'invalid_login_or_password' },
    })
    if (register) services.get(NavigationService).showSheet(registrationOptions)
  }
}

export const ExtAuthorizationScreen = defineScreen({
  model: (args: LoginArguments | void) => new ExtAuthorizationScreenModel(args ?? {}),
  title: 'ext.authorization.login.title',
  public: true,
  kind: 'form',
  body: ({ model }) => (
    <LoginForm
      form={model.form}
      headline={t('ext.authorization.login.welcome')}
      message={t('ext.authorization.login.message')}
      noAccount={t('ext.authorization.login.no_account')}
      register={t('ext.authorization.login.register')}
      onRegister={() => services.get(NavigationService).showSheet(registrationOptions)}
    >
      <TextField
        name="email_field"
        label={t('ext.authorization.login.email')}
        kind="email"
        autoComplete="username"
        autoFocus
        field={model.email}
      />
    </LoginForm>
  ),
  panel: ({ model }) => (
    <SubmitButton name="login_button" form={model.form}>
      {t('ext.authorization.login.action')}
    </SubmitButton>
  ),
})
