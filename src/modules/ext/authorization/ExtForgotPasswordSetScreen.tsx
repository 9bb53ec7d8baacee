import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import type { Close } from '../../../core/ui/sheet'
import { FormPage } from '../../authorization/FormPage'
import type { ResetPasswordLinkArguments } from '../../authorization/routes'
import { UserSessionService } from '../../authorization/userSessionService'
import { ExtAuthorizationApi } from './extAuthorizationApi'

class ExtForgotPasswordSetScreenModel extends VyrScreenModel {
  readonly #validators = services.get(FormValidators)
  readonly password = new Field('', this.#validators.password())
  readonly confirmation = new Field(
    '',
    this.#validators.matches(() => this.password.value),
  )
  readonly form = new Form(() => this.#set())
  readonly #link: ResetPasswordLinkArguments
  readonly #close: Close<void>

  constructor(link: ResetPasswordLinkArguments, close: Close<void>) {
    super()
    this.#link = link
    this.#close = close
  }

  async #set() {
    const set = await this.act(() =>
      services.get(ExtAuthorizationApi).setNewPasswordWithCode(this.password.value, this.#link),
    )
    if (!set) return
    this.#close()
    await showSuccessSheet(t('ext.authorization.forgot_password.set.success.message'), {
      actionLabel: t('core.common.login'),
      actionId: 'login_button',
    })
    // What is kept behind the member's face or finger holds the old password.
    await services.get(UserSessionService).logoutUser({ clearBiometrics: true })
  }
}

export const ExtForgotPasswordSetScreen = defineScreen({
  model: (link: ResetPasswordLinkArguments, close: Close<void>) => new ExtForgotPasswordSetScreenModel(link, close),
  title: 'ext.authorization.forgot_password.set.title',
  public: true,
  kind: 'form',
  bar: 'close',
  body: ({ model }) => (
    <FormPage form={model.form} headline={t('ext.authorization.forgot_password.set.message')}>
      <PasswordField
        label={t('ext.authorization.forgot_password.set.new_password')}
        autoComplete="new-password"
        showPolicyChecklist
        field={model.password}
      />
      <PasswordField
        label={t('ext.authorization.forgot_password.set.confirm_password')}
        autoComplete="new-password"
        field={model.confirmation}
      />
    </FormPage>
  ),
  panel: ({ model }) => (
    <SubmitButton name="set_password_button" form={model.form}>
      {t('ext.authorization.forgot_password.set.action')}
    </SubmitButton>
  ),
})
