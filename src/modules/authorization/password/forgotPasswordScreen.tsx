import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { FormView } from '../../../core/ui/fields/FormView'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import styles from '../FormPage.module.css'
import { inSentence, type LoginKind, loginField } from '../loginKinds'
import { authorizationForgotPasswordLinkSend } from '../routes'

interface Edition {
  /** Where its texts are. */
  texts: 'authorization.forgot_password' | 'ext.authorization.forgot_password'
  kinds: () => Promise<readonly LoginKind[]>
  label: (kinds: readonly LoginKind[]) => string
  /** Has a mail sent with a link to set a new password. */
  send: (login: string) => Promise<unknown>
}

class ForgotPasswordModel extends VyrScreenModel {
  kinds: readonly LoginKind[] = []
  login = new Field('')
  readonly form: Form
  readonly #edition: Edition

  constructor(edition: Edition) {
    super()
    this.#edition = edition
    this.form = new Form(() =>
      this.act(async () => {
        await edition.send(this.login.value)
        if (await this.untilSeen())
          await services.get(NavigationService).replaceNamed(authorizationForgotPasswordLinkSend)
      }),
    )
  }

  override async load() {
    this.kinds = await this.#edition.kinds()
    this.login = new Field('', loginField(this.kinds).validator)
  }
}

export const forgotPasswordScreen = (edition: Edition) =>
  defineScreen({
    model: () => new ForgotPasswordModel(edition),
    title: `${edition.texts}.title`,
    public: true,
    kind: 'form',
    body: ({ model }) => (
      <FormView form={model.form} className={styles.page}>
        <p>{t(`${edition.texts}.message`, { login: inSentence(edition.label(model.kinds)) })}</p>
        <TextField
          name="email_field"
          label={edition.label(model.kinds)}
          kind={loginField(model.kinds).kind}
          autoComplete="username"
          field={model.login}
        />
      </FormView>
    ),
    panel: ({ model }) => (
      <SubmitButton name="send_button" form={model.form}>
        {t(`${edition.texts}.action`)}
      </SubmitButton>
    ),
  })
