import { showQuestion } from '../../../core/dialogs/dialogs'
import type { RegistrationOptionsArgs } from '../../../core/navigation/guestSheets'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { type Close, defineSheet } from '../../../core/ui/screens/sheet'
import { PartnerAccountsModel, PartnerButtons } from '../../authorization/partnerAccounts'
import styles from '../../authorization/partnerAccounts.module.css'
import type { SocialProvider } from '../../authorization/socialSignIn'
import { InvitationInvalidError } from '../../invitations/errors'
import { InvitationsRepository } from '../../invitations/invitationsRepository'
import { registrationInit } from '../../registration/routes'
import { helpWithLogin } from '../authorization/loginProblems'

class ExtRegistrationOptionsModel extends PartnerAccountsModel {
  readonly #given: RegistrationOptionsArgs

  constructor(given: RegistrationOptionsArgs, close: Close<void>) {
    super(close)
    this.#given = given
  }

  async register() {
    const given = await this.#checked()
    if (!given) return
    this.close()
    services.get(NavigationService).pushNamed(registrationInit, given)
  }

  async choose(provider: SocialProvider) {
    const given = await this.#checked()
    if (!given) return
    const { invitationToken, promoterIdentifierNo } = given
    await this.signInWith(provider, { invitationToken, promoterIdentifierNo })
  }

  protected help(error: unknown) {
    return helpWithLogin(error, { title: 'ext.registration.errors.title' })
  }

  /** What the member came with; an invitation that no longer counts stays behind, if he goes on without it. */
  async #checked(): Promise<RegistrationOptionsArgs | null> {
    const { invitationToken, ...others } = this.#given
    if (!invitationToken) return this.#given
    let refusal: InvitationInvalidError | undefined
    const answered = await this.act(async () => {
      try {
        await services.get(InvitationsRepository).lookupInvitation(invitationToken)
      } catch (error) {
        if (!(error instanceof InvitationInvalidError)) throw error
        refusal = error
      }
    })
    if (!answered) return null
    if (!refusal) return this.#given
    const goesOn = await showQuestion({
      title: t('ext.registration.options.invitation_error.title'),
      message: refusal.message,
      confirmLabel: t('ext.registration.options.invitation_error.kContinue'),
      cancelLabel: t('ext.registration.options.invitation_error.cancel'),
    })
    return goesOn ? others : null
  }
}

export const ExtRegistrationOptionsSheet = defineSheet({
  model: (given: RegistrationOptionsArgs | void, close: Close<void>) =>
    new ExtRegistrationOptionsModel(given ?? {}, close),
  title: () => t('ext.registration.options.title'),
  closable: true,
  body: ({ model }) => (
    <div className={styles.options}>
      <Button name="register_button" onClick={() => model.register()}>
        {t('ext.registration.options.register')}
      </Button>
      <PartnerButtons model={model} purpose="register" separator="ext.registration.options.separator" />
    </div>
  ),
})
