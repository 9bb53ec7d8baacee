import { from } from 'rxjs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { type TextKey, t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../../core/ui/fields/SwitchRow'
import { LinkSentence } from '../../../core/ui/LinkSentence'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import type { Close } from '../../../core/ui/sheet'
import { consentAccept } from '../../cms/routes'
import { CustomerService } from '../../customer/customerService'
import { FormPage } from './FormPage'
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

  /** Shows a document; accepting it there counts here. */
  async read(consent: Field<boolean>, alias: string, title: TextKey, acceptLabel: TextKey) {
    const document = { alias, title: t(title), acceptLabel: t(acceptLabel) }
    if (await services.get(NavigationService).pushForResult(consentAccept, document)) consent.value = true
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
    return leaveByLogOut({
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
      <SwitchRow name="terms_and_conditions_switch" align="start" field={model.terms}>
        {t('core.common.required_mark')}{' '}
        <LinkSentence
          text="ext.authorization.consents_expired.terms_and_conditions"
          name="terms_and_conditions_link"
          onLink={() =>
            model.read(
              model.terms,
              'terms',
              'ext.authorization.consents_expired.terms_and_conditions.link',
              'ext.authorization.consents_expired.terms_and_conditions.accept',
            )
          }
        />
      </SwitchRow>
      <SwitchRow name="privacy_policy_switch" align="start" field={model.privacy}>
        {t('core.common.required_mark')}{' '}
        <LinkSentence
          text="ext.authorization.consents_expired.privacy_policy"
          name="privacy_policy_link"
          onLink={() =>
            model.read(
              model.privacy,
              'gdpr',
              'ext.authorization.consents_expired.privacy_policy.link',
              'ext.authorization.consents_expired.privacy_policy.accept',
            )
          }
        />
      </SwitchRow>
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
