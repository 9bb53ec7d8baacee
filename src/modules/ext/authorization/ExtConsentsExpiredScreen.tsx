import { from } from 'rxjs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import type { Close } from '../../../core/ui/sheet'
import { FormPage } from '../../authorization/FormPage'
import { CustomerService } from '../../customer/customerService'
import { DocumentConsent } from './DocumentConsent'
import { leaveByLogOut } from './leaveByLogOut'

class ExtConsentsExpiredScreenModel extends VyrScreenModel {
  readonly terms = new Field(false, services.get(FormValidators).mustAgree())
  readonly privacy = new Field(false, services.get(FormValidators).mustAgree())
  readonly marketing = new Field(false)
  /** Whoever has only the terms to renew isn't asked about advertising again. */
  asksForMarketing = true
  readonly form = new Form(() => this.#accept())
  readonly #close: Close<boolean>

  constructor(close: Close<boolean>) {
    super()
    this.#close = close
  }

  override load() {
    this.watch(from(services.get(CustomerService).termsHaveExpired()), (expired) => {
      this.asksForMarketing = !expired
    })
  }

  async #accept() {
    const agreed = this.marketing.value
    const permissions = this.asksForMarketing ? { email: agreed, sms: agreed, push: agreed } : {}
    let accepted = false
    await this.act(async () => {
      accepted = await services.get(CustomerService).change((backend) => backend.acceptTermsAndConditions(permissions))
    })
    if (accepted) this.#close(true)
  }

  override mayLeave() {
    return leaveByLogOut((logOut) => this.act(logOut), {
      title: t('ext.authorization.consents_expired.cancel.title'),
      message: t('ext.authorization.consents_expired.cancel.message'),
      confirmLabel: t('ext.authorization.consents_expired.cancel.logout'),
      cancelLabel: t('ext.authorization.consents_expired.cancel.cancel'),
    })
  }
}

export const ExtConsentsExpiredScreen = defineScreen({
  model: (_: void, close: Close<boolean>) => new ExtConsentsExpiredScreenModel(close),
  title: () => '',
  public: true,
  kind: 'form',
  bar: 'close',
  body: ({ model }) => (
    <FormPage form={model.form} headline={t('ext.authorization.consents_expired.message')}>
      <DocumentConsent field={model.terms} document="terms_and_conditions" texts="ext.authorization.consents_expired" />
      <DocumentConsent field={model.privacy} document="privacy_policy" texts="ext.authorization.consents_expired" />
      <p>{t('core.common.required_info')}</p>
      {model.asksForMarketing && (
        <SwitchRow name="marketing_switch" align="start" field={model.marketing}>
          {t('ext.authorization.consents_expired.marketing.message')}
        </SwitchRow>
      )}
    </FormPage>
  ),
  panel: ({ model }) => (
    <SubmitButton name="accept_button" form={model.form}>
      {t('ext.authorization.consents_expired.action')}
    </SubmitButton>
  ),
})
