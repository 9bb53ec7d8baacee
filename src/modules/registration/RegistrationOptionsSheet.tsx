import type { RegistrationOptionsArgs } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import { PartnerAccountsModel, PartnerButtons } from '../authorization/partnerAccounts'
import styles from '../authorization/partnerAccounts.module.css'
import { codeOf, type SocialProvider } from '../authorization/socialSignIn'
import { type RegistrationArgs, registrationInit } from './routes'

class RegistrationOptionsModel extends PartnerAccountsModel {
  readonly #given: RegistrationOptionsArgs

  constructor(given: RegistrationOptionsArgs, close: Close<void>) {
    super(close)
    this.#given = given
  }

  register(args: RegistrationArgs) {
    this.close()
    services.get(NavigationService).pushNamed(registrationInit, args)
  }

  registerFully() {
    this.register(this.#given)
  }

  /** The partner's account stands for a password; the programme still wants to know who it is. */
  async choose(provider: SocialProvider) {
    const answer = await this.askPartner(provider)
    await this.act(async () => {
      const token = answer && codeOf(answer)
      if (token) this.register({ ...this.#given, socialSignUp: { token, socialChannel: provider.channel } })
    })
  }

  protected help() {
    return false
  }
}

export const RegistrationOptionsSheet = defineSheet({
  model: (given: RegistrationOptionsArgs | void, close: Close<void>) =>
    new RegistrationOptionsModel(given ?? {}, close),
  title: () => t('registration.options.title'),
  closable: true,
  body: ({ model }) => (
    <div className={styles.options}>
      <Button name="quick_register_button" view="quick_button" onClick={() => model.register({ quick: true })}>
        {t('registration.options.quick')}
      </Button>
      <Button name="full_register_button" view="full_button" look="outlined" onClick={() => model.registerFully()}>
        {t('registration.options.full')}
      </Button>
      <PartnerButtons model={model} purpose="register" separator="registration.options.separator" />
    </div>
  ),
})
