import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Field } from '../../../core/ui/fields/field'
import { TextField } from '../../../core/ui/fields/TextField'
import type { Customer } from '../customer'
import { CustomerService } from '../customerService'
import { type ChangeSheetBody, changeSheet } from './changeSheet'
import styles from './emailChangeSheet.module.css'

const texts = 'customer.email_change'

function EmailForm({ fields: { email }, about: customer, run }: ChangeSheetBody<{ email: Field }, void, Customer>) {
  const isNew = customer.emailConfirmed !== false
  const state = isNew ? 'confirmed' : 'unconfirmed'
  const present = customer.address?.email
  const resend = () =>
    run(
      () => services.get(CustomerService).change((backend) => backend.sendEmailConfirmation(present!)),
      () => showSuccessSheet(t(`${texts}.unconfirmed.resend.success`)),
    )
  return (
    <>
      {isNew ? (
        <p>{t(`${texts}.confirmed.message`)}</p>
      ) : (
        <>
          <p>
            {t(`${texts}.unconfirmed.message.prefix`)} {present && <strong>{present} </strong>}
            {t(`${texts}.unconfirmed.message.suffix`)}
          </p>
          {present && (
            <section className={styles.part}>
              <h3>{t(`${texts}.unconfirmed.resend.title`)}</h3>
              <p>{t(`${texts}.unconfirmed.resend.message`)}</p>
              <Button look="outlined" small name="resend_button" onClick={resend}>
                {t(`${texts}.unconfirmed.resend.button`)}
              </Button>
            </section>
          )}
          <section className={styles.part}>
            <h3>{t(`${texts}.unconfirmed.email.title`)}</h3>
            <p>{t(`${texts}.unconfirmed.email.message`)}</p>
          </section>
        </>
      )}
      <TextField
        kind="email"
        name="email_field"
        maxLength={320}
        label={t(`${texts}.${state}.email.label`)}
        placeholder={t(`${texts}.${state}.email.placeholder`)}
        field={email}
      />
    </>
  )
}

export const customerEmailChangeSheet = changeSheet({
  about: ({ customer }) => customer(),
  texts,
  title: (customer) => t(`${texts}.${customer?.emailConfirmed === false ? 'unconfirmed' : 'confirmed'}.title`),
  // Beside the link for the present address it says what it does with the new one.
  doneLabel: ({ emailConfirmed }) => (emailConfirmed === false ? `${texts}.save` : undefined),
  doneName: 'change_button',
  doneView: 'done_button',
  async fields({ rule, validators }) {
    return { email: new Field('', await validators.email(await rule('address.email'))) }
  },
  body: EmailForm,
  send: ({ email }, customers) => customers.changeEmail(email.value || null),
  done: ({ emailConfirmed }) =>
    emailConfirmed === false
      ? showSuccessSheet(t(`${texts}.unconfirmed.success.message`), {
          title: t(`${texts}.unconfirmed.success.title`),
        })
      : showSuccessSheet(t(`${texts}.confirmed.success`)),
})
