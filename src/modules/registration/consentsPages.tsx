import { t } from '../../core/translations/texts'
import { Form } from '../../core/ui/fields/form'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { ConsentSwitch, DocumentConsent } from '../authorization/DocumentConsent'
import { FormPage } from '../authorization/FormPage'
import styles from './consentsPages.module.css'
import type { RegistrationFormData } from './registrationFormData'
import { keptField, type OpenPage } from './registrationPage'

const ways = [
  { text: 'email', value: 'communicationEmail', name: 'register_communication_email_switch' },
  { text: 'sms', value: 'communicationSms', name: 'register_communication_sms_switch' },
  { text: 'push', value: 'communicationPush', name: 'register_marketing_push_switch' },
  { text: 'phone', value: 'communicationPhone', name: 'register_communication_phone_switch' },
  { text: 'post', value: 'communicationPost', name: 'register_communication_post_switch' },
] as const

const purposes = [
  { text: 'profiling', value: 'profiling', alias: 'profiling', name: 'register_profiling' },
  { text: 'adverts', value: 'marketing', alias: 'marketing', name: 'register_marketing' },
  { text: 'info', value: 'information', alias: 'info', name: 'register_information' },
] as const

const document = (formData: RegistrationFormData, name: 'termsAndConditions' | 'privacyPolicy') => (
  <DocumentConsent
    field={keptField(formData, name, false)}
    document={name === 'privacyPolicy' ? 'privacy_policy' : 'terms_and_conditions'}
    texts="registration.consents.policies"
    prefix="register_"
  />
)

const panel = (form: Form, name: string) => (
  <SubmitButton name={name} view="next_button" form={form}>
    {t('registration.next')}
  </SubmitButton>
)

/** What a newcomer agrees to, and on which ways the programme may write to him. */
export const consentsPage: OpenPage = ({ formData, next }) => {
  const form = new Form(next)
  return {
    body: (
      <FormPage form={form} headline={t('registration.consents.title')}>
        <div className={styles.sections}>
          <SectionCard title={t('registration.consents.policies.title')}>
            {document(formData, 'termsAndConditions')}
            {document(formData, 'privacyPolicy')}
          </SectionCard>
          <p>{t('core.common.required_info')}</p>
          <SectionCard title={t('registration.consents.communication.title')}>
            {ways.map(({ text, value, name }) => (
              <SwitchRow key={text} name={name} field={keptField(formData, value, false)}>
                {t(`registration.consents.communication.${text}`)}
              </SwitchRow>
            ))}
          </SectionCard>
          <SectionCard title={t('registration.consents.marketing.title')}>
            {purposes.map(({ text, value, ...purpose }) => (
              <ConsentSwitch
                key={text}
                field={keptField(formData, value, false)}
                text={`registration.consents.marketing.${text}`}
                {...purpose}
              />
            ))}
          </SectionCard>
        </div>
      </FormPage>
    ),
    panel: panel(form, 'register_consents_next_button'),
  }
}

export const quickConsentsPage: OpenPage = ({ formData, next }) => {
  const form = new Form(next)
  return {
    body: (
      <FormPage form={form} headline={t('registration.consents.title')}>
        {document(formData, 'termsAndConditions')}
        <p>{t('core.common.required_info')}</p>
      </FormPage>
    ),
    panel: panel(form, 'register_consents_quick_next_button'),
  }
}
