import { Subject } from 'rxjs'
import { showErrorDialog, showQuestion } from '../../core/dialogs/dialogs'
import { ApiValidationException } from '../../core/errors'
import type { RegistrationOptionsArgs } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Button } from '../../core/ui/Button'
import { Picture } from '../../core/ui/pictures/Picture'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { registrationInit } from '../registration/routes'
import { AuthorizationApi, type SocialLoginRequest } from './authorizationApi'
import { logIn } from './login'
import styles from './partnerAccounts.module.css'
import {
  availableProviders,
  codeOf,
  MissingCustomerDataException,
  type SocialProvider,
  signInAt,
  socialProviders,
} from './socialSignIn'

/** A sheet with the ways in, among them accounts at partners: whoever is new there gets an account here. */
export abstract class PartnerAccountsModel extends VyrScreenModel {
  /** null: nobody knows yet. */
  providers: readonly SocialProvider[] | null = null
  readonly close: Close<void>
  /** Another sign-in begins, or the sheet has gone: nobody waits for the last one any more. */
  readonly #end = new Subject<void>()

  constructor(close: Close<void>) {
    super()
    this.close = close
  }

  override load() {
    this.own(() => this.#end.next())
    // The other ways always work, so nothing waits for these, and nothing is said when they can't be had.
    availableProviders()
      .catch(() => [])
      .then((providers) => {
        this.providers = providers
        this.busy = false
        this.changed()
      })
  }

  abstract choose(provider: SocialProvider): Promise<void>

  /** Opens what helps a member who can't log in. False: this error is none of those. */
  protected abstract help(error: unknown): boolean

  /** What the partner's page sends the member back with; nothing when he leaves it. */
  protected async askPartner(provider: SocialProvider) {
    this.#end.next()
    return (await signInAt(provider, this.#end).catch(showErrorDialog)) || null
  }

  /** `given` is what a friend's invitation has given along. */
  protected async signInWith(provider: SocialProvider, given: Omit<SocialLoginRequest, 'token' | 'type'> = {}) {
    const answer = await this.askPartner(provider)
    if (!answer) return
    await this.act(async () => {
      try {
        const code = codeOf(answer)
        if (code === null) return
        const request = { ...given, token: code, type: provider.channel }
        await logIn({ method: 'social', getToken: () => services.get(AuthorizationApi).loginWithSocial(request) })
      } catch (error) {
        if (error instanceof MissingCustomerDataException || error instanceof ApiValidationException)
          this.#offerRegistration(given)
        else if (!this.help(error)) throw error
      }
    })
  }

  async #offerRegistration(given: RegistrationOptionsArgs) {
    const register = await showQuestion({
      title: t('ext.registration.errors.missing_data.title'),
      message: t('ext.registration.errors.missing_data.message'),
      confirmLabel: t('ext.registration.errors.missing_data.sign_up'),
      cancelLabel: t('ext.registration.errors.missing_data.cancel'),
      source: { type: 'missing_customer_data' },
    })
    if (!register) return
    this.close()
    services.get(NavigationService).pushNamed(registrationInit, given)
  }
}

interface Props {
  model: PartnerAccountsModel
  purpose: 'login' | 'register'
  /** Stands between them and the other ways. */
  separator: TextKey
}

export const PartnerButtons = ({ model, purpose, separator }: Props) =>
  model.providers?.length !== 0 && (
    <>
      <p className={styles.or}>{t(separator)}</p>
      {/* Coming late, they would push the other ways up, and slip under the finger that was about to tap one. */}
      {!model.providers &&
        socialProviders.map(({ channel }) => <Bone key={channel} height="max(50px, 1.5rem + 18px)" />)}
      {model.providers?.map((provider) => (
        <Button
          key={provider.channel}
          name={`${provider.name}_social_${purpose}_button`}
          view={`${provider.channel}_${purpose === 'login' ? 'sign_in' : 'sign_up'}_button`}
          look="provider"
          onClick={() => model.choose(provider)}
        >
          <Picture name={`${provider.name}/sign_in_icon`} size={24} />
          {t(`${provider.name}.${purpose === 'login' ? 'sign_in' : 'sign_up'}`)}
        </Button>
      ))}
    </>
  )
