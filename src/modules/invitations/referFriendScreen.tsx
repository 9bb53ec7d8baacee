import { WebLinksConfig } from '../../core/configuration'
import { showSuccessSheet } from '../../core/dialogs/dialogs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { LinkSentence } from '../../core/ui/LinkSentence'
import { Picture } from '../../core/ui/pictures/Picture'
import { DetailSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { consent } from '../cms/routes'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { ReferFriendUnavailableError } from './errors'
import styles from './referFriendScreen.module.css'

interface Invitation {
  domain: string
  /** Leads to the registration, with the member's card number. */
  link: string
}

interface Edition {
  texts: 'invitations.refer_friend' | 'ext.invitations.refer_friend'
  subtitle?: TextKey
  /** What stands for the terms in their key. */
  termsView: string
  /** Whose card number goes with the link. */
  promoter: (customer: Customer) => string | null
  share: (invitation: Invitation) => Promise<boolean>
  /** The button under the member's success. */
  done?: TextKey
}

class ReferFriendScreenModel extends FreshScreenModel {
  #invitation: Invitation | null = null
  readonly #edition: Edition

  constructor(edition: Edition) {
    super()
    this.#edition = edition
  }

  override load() {
    this.watch(services.get(CustomerService).watchCustomer(), (customer) => {
      const [site] = services.get(WebLinksConfig).ownWebBaseUrls
      const promoter = customer && this.#edition.promoter(customer)
      if (!promoter || !site) throw new ReferFriendUnavailableError(t('invitations.errors.refer_friend.unavailable'))
      const domain = `https://${new URL(site).host}`
      const link = `${domain}/enrollment?promoterIdentifierNo=${encodeURIComponent(promoter)}`
      this.#invitation = { domain, link }
      this.error = null
    })
  }

  invite() {
    const { texts, share, done } = this.#edition
    return this.act(async () => {
      if (!this.#invitation || !(await share(this.#invitation))) return
      showSuccessSheet(t(`${texts}.success.message`), {
        title: t(`${texts}.success.title`),
        actionLabel: done && t(done),
      })
    })
  }
}

const openTerms = (title: string) => services.get(NavigationService).pushNamed(consent, { title, alias: 'terms' })

/** The member shares a link with which a friend registers. */
export const referFriendScreen = (edition: Edition) =>
  defineScreen({
    model: () => new ReferFriendScreenModel(edition),
    title: `${edition.texts}.title`,
    kind: 'form',
    guest: { text: `${edition.texts}.guest`, picture: 'invitations/empty_large' },
    loading: DetailSkeleton,
    body: () => (
      <div className={styles.page}>
        <Picture name="invitations/refer_friend" data-key="refer_friend_screen_illustration" />
        {edition.subtitle && <h2>{t(edition.subtitle)}</h2>}
        <p className={styles.info} data-key="refer_friend_screen_info_text">
          {t(`${edition.texts}.info`)}
        </p>
        <p className={styles.terms} data-key={`refer_friend_screen_${edition.termsView}`}>
          <LinkSentence
            text={`${edition.texts}.terms_and_conditions`}
            name="terms_and_conditions_button"
            onLink={() => openTerms(t(`${edition.texts}.terms_and_conditions.link`))}
          />
        </p>
      </div>
    ),
    panel: ({ model }) => (
      <Button name="invite_button" onClick={() => model.invite()}>
        {t(`${edition.texts}.invite`)}
      </Button>
    ),
  })
