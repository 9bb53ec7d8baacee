import { WebLinksConfig } from '../../../core/configuration'
import { ShareService } from '../../../core/device/share'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { LinkSentence } from '../../../core/ui/LinkSentence'
import { Picture } from '../../../core/ui/pictures/Picture'
import { DetailSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { consent } from '../../cms/routes'
import { CustomerService } from '../../customer/customerService'
import { ReferFriendUnavailableError } from '../../invitations/errors'
import styles from './ExtReferFriendScreen.module.css'

class ExtReferFriendScreenModel extends VyrScreenModel {
  message = ''

  override load() {
    this.watch(services.get(CustomerService).watchCustomer(), (customer) => {
      const [site] = services.get(WebLinksConfig).ownWebBaseUrls
      if (!customer?.identifierNumber || !site)
        throw new ReferFriendUnavailableError(t('invitations.errors.refer_friend.unavailable'))
      const domain = `https://${new URL(site).host}`
      const link = `${domain}/enrollment?promoterIdentifierNo=${encodeURIComponent(customer.identifierNumber)}`
      this.message = t('ext.invitations.refer_friend.shared_message', { domain, link })
      this.error = null
    })
  }

  invite() {
    return this.act(async () => {
      if (!(await services.get(ShareService).shareText(this.message))) return
      showSuccessSheet(t('ext.invitations.refer_friend.success.message'), {
        title: t('ext.invitations.refer_friend.success.title'),
        actionLabel: t('ext.invitations.refer_friend.success.done'),
      })
    })
  }
}

const openTerms = () =>
  services
    .get(NavigationService)
    .pushNamed(consent, { title: t('ext.invitations.refer_friend.terms_and_conditions.link'), alias: 'terms' })

export const ExtReferFriendScreen = defineScreen({
  model: () => new ExtReferFriendScreenModel(),
  title: 'ext.invitations.refer_friend.title',
  kind: 'form',
  guest: { text: 'ext.invitations.refer_friend.guest', picture: 'invitations/empty_large' },
  loading: DetailSkeleton,
  body: () => (
    <div className={styles.page}>
      <Picture name="invitations/refer_friend" data-key="refer_friend_screen_illustration" />
      <p className={styles.info} data-key="refer_friend_screen_info_text">
        {t('ext.invitations.refer_friend.info')}
      </p>
      <p className={styles.terms} data-key="refer_friend_screen_terms_tap_gesture">
        <LinkSentence
          text="ext.invitations.refer_friend.terms_and_conditions"
          name="terms_and_conditions_button"
          onLink={openTerms}
        />
      </p>
    </div>
  ),
  panel: ({ model }) => (
    <Button name="invite_button" onClick={() => model.invite()}>
      {t('ext.invitations.refer_friend.invite')}
    </Button>
  ),
})
