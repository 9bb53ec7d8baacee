import { t } from '../../../core/translations/texts'
import { Form } from '../../../core/ui/fields/form'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { DocumentConsent } from '../../authorization/DocumentConsent'
import { FormPage } from '../../authorization/FormPage'
import { keptField, type OpenPage } from '../../registration/registrationPage'

export const consentsPage: OpenPage = ({ formData, next }) => {
  const form = new Form(next)
  const shared = { texts: 'ext.registration.consents', prefix: 'register_' } as const
  const marketing = keptField(formData, 'marketing', false)
  marketing.changes.subscribe((agreed) => {
    const { values } = formData
    values.communicationPush = values.communicationEmail = values.communicationSms = agreed
  })
  return {
    body: (
      <FormPage form={form} headline={t('ext.registration.consents.title')}>
        <DocumentConsent
          field={keptField(formData, 'termsAndConditions', false)}
          document="terms_and_conditions"
          {...shared}
        />
        <DocumentConsent field={keptField(formData, 'privacyPolicy', false)} document="privacy_policy" {...shared} />
        <p>{t('core.common.required_info')}</p>
        <SwitchRow name="register_marketing_switch" view="marketing_switch" align="start" field={marketing}>
          {t('ext.registration.consents.marketing.message')}
        </SwitchRow>
      </FormPage>
    ),
    panel: (
      <SubmitButton name="register_consents_next_button" view="next_button" form={form}>
        {t('ext.registration.next')}
      </SubmitButton>
    ),
  }
}
