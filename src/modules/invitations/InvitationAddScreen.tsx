import { showSuccessSheet } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { FormView } from '../../core/ui/fields/FormView'
import { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { TextField } from '../../core/ui/fields/TextField'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import styles from './InvitationAddScreen.module.css'
import { InvitationsRepository } from './invitationsRepository'

export const tellSent = (receiver: string) =>
  showSuccessSheet(t('invitations.add.success.message', { receiver }), { title: t('invitations.add.success.title') })

class InvitationAddScreenModel extends VyrScreenModel {
  readonly #validators = services.get(FormValidators)
  readonly firstName = new Field('', this.#validators.required())
  readonly lastName = new Field('', this.#validators.required())
  readonly email = new Field('', this.#validators.email())
  readonly form = new Form(() => this.#send())
  readonly #close: Close<void>

  constructor(close: Close<void>) {
    super()
    this.#close = close
  }

  async #send() {
    const friend = {
      firstName: this.firstName.value,
      lastName: this.lastName.value,
      targetEmail: this.email.value,
    }
    if (!(await this.act(() => services.get(InvitationsRepository).sendInvitation(friend)))) return
    this.#close()
    tellSent(friend.targetEmail)
  }

  /** To the invitations, where the member can look. */
  protected override leadAway() {
    this.#close()
  }
}

const required = (field: string) => t('core.common.required_field', { field })

export const InvitationAddScreen = defineScreen({
  model: (_: void, close: Close<void>) => new InvitationAddScreenModel(close),
  title: 'invitations.add.title',
  body: ({ model }) => (
    <Card className={styles.card}>
      <FormView form={model.form}>
        <TextField
          name="first_name_field"
          kind="name"
          label={required(t('invitations.add.first_name'))}
          maxLength={200}
          field={model.firstName}
        />
        <TextField
          name="last_name_field"
          kind="name"
          label={required(t('invitations.add.last_name'))}
          maxLength={200}
          field={model.lastName}
        />
        <TextField
          name="email_field"
          kind="email"
          autoComplete="off"
          label={required(t('invitations.add.email'))}
          maxLength={400}
          field={model.email}
        />
        <p>{t('core.common.required_info')}</p>
      </FormView>
    </Card>
  ),
  panel: ({ model }) => (
    <SubmitButton name="invite_button" form={model.form}>
      {t('invitations.list.add')}
    </SubmitButton>
  ),
})
