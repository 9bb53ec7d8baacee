import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { SecretField } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { FormPage } from '../FormPage'
import type { ResetPasswordLinkArguments } from '../routes'
import { setOnce } from './forgottenPassword'

interface Edition {
  /** Where its texts are. */
  texts: 'authorization.forgot_password.set' | 'ext.authorization.forgot_password.set'
  bar?: 'close'
  set: (newPassword: string, link: ResetPasswordLinkArguments) => Promise<unknown>
  /** The password is set, and the page has gone. */
  done: () => unknown
}

class NewPasswordModel extends VyrScreenModel {
  readonly #validators = services.get(FormValidators)
  readonly password = new SecretField('', this.#validators.password())
  readonly confirmation = new SecretField(
    '',
    this.#validators.matches(() => this.password.value),
  )
  readonly form: Form

  constructor({ set, done }: Edition, link: ResetPasswordLinkArguments, close: Close<void>) {
    super()
    this.form = new Form(async () => {
      if (!(await this.act(() => setOnce(() => set(this.password.value, link))))) return
      close()
      await done()
    })
  }
}

/** Where the link from the mail leads. */
export const newPasswordScreen = (edition: Edition) =>
  defineScreen({
    model: (link: ResetPasswordLinkArguments, close: Close<void>) => new NewPasswordModel(edition, link, close),
    title: `${edition.texts}.title`,
    public: true,
    kind: 'form',
    bar: edition.bar,
    body: ({ model }) => (
      <FormPage form={model.form} headline={t(`${edition.texts}.message`)}>
        <PasswordField
          name="password_field"
          label={t(`${edition.texts}.new_password`)}
          autoComplete="new-password"
          showPolicyChecklist
          field={model.password}
        />
        <PasswordField
          name="confirm_password_field"
          label={t(`${edition.texts}.confirm_password`)}
          autoComplete="new-password"
          field={model.confirmation}
        />
      </FormPage>
    ),
    panel: ({ model }) => (
      <SubmitButton name="set_password_button" view="set_button" form={model.form}>
        {t(`${edition.texts}.action`)}
      </SubmitButton>
    ),
  })
