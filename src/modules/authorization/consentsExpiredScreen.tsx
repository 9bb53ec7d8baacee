import { from } from 'rxjs'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { CustomerService } from '../customer/customerService'
import { DocumentConsent } from './DocumentConsent'
import { FormPage } from './FormPage'
import { leaveByLogOut } from './leaveByLogOut'
import { UserSessionService } from './userSessionService'

interface Edition {
  /** Where its texts are. */
  texts: 'authorization.consents_expired' | 'ext.authorization.consents_expired'
  title?: TextKey
  /** Whoever accepts for the first time is asked about advertising too. */
  marketing?: TextKey
  leaving: () => Parameters<typeof leaveByLogOut>[1]
  accepted?: () => unknown
}

class ConsentsExpiredModel extends VyrScreenModel {
  readonly terms = new Field(false, services.get(FormValidators).mustAgree())
  readonly privacy = new Field(false, services.get(FormValidators).mustAgree())
  readonly marketing = new Field(false)
  /** Whoever has only the terms to renew isn't asked about advertising again. */
  asksForMarketing: boolean
  readonly form = new Form(() => this.#accept())
  readonly #edition: Edition
  readonly #close: Close<boolean>

  constructor(edition: Edition, close: Close<boolean>) {
    super()
    this.#edition = edition
    this.asksForMarketing = !!edition.marketing
    this.#close = close
  }

  override load() {
    if (!this.#edition.marketing) return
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
    if (!accepted) return
    const inside = services.get(UserSessionService).untilInside()
    this.#close(true)
    await inside
    this.#edition.accepted?.()
  }

  override mayLeave() {
    return leaveByLogOut((logOut) => this.act(logOut), this.#edition.leaving())
  }
}

/** The terms have changed, and the member agrees to them again, or leaves. */
export const consentsExpiredScreen = (edition: Edition) => {
  const { texts, title, marketing } = edition
  return defineScreen({
    model: (_: void, close: Close<boolean>) => new ConsentsExpiredModel(edition, close),
    title: title ?? (() => ''),
    public: true,
    kind: 'form',
    bar: 'close',
    body: ({ model }) => (
      <FormPage form={model.form} headline={t(`${texts}.message`)}>
        <DocumentConsent field={model.terms} document="terms_and_conditions" texts={texts} />
        <DocumentConsent field={model.privacy} document="privacy_policy" texts={texts} />
        <p>{t('core.common.required_info')}</p>
        {marketing && model.asksForMarketing && (
          <SwitchRow name="marketing_switch" align="start" field={model.marketing}>
            {t(marketing)}
          </SwitchRow>
        )}
      </FormPage>
    ),
    panel: ({ model }) => (
      <SubmitButton name="accept_button" form={model.form}>
        {t(`${texts}.action`)}
      </SubmitButton>
    ),
  })
}
