import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { IconButton } from '../../core/ui/IconButton'
import { Logo } from '../../core/ui/pictures/Logo'
import { useFresh } from '../../core/ui/useWatched'
import { customerProfile } from '../customer/routes'
import { MessagesRepository } from '../messages/messagesRepository'
import { messagesList } from '../messages/routes'
import styles from './MemberHeader.module.css'

const watchUnread = () => services.get(MessagesRepository).watchUnreadCount()

/** Over home and the more menu; `names` begins the names under which analytics count the taps. */
export function MemberHeader({ names }: { names: 'customer' | 'more_menu_customer' }) {
  const navigation = services.get(NavigationService)
  const unread = useFresh(watchUnread) ?? 0
  return (
    <header className={styles.header}>
      <Logo />
      <IconButton
        look="round"
        icon="ext/header_messages_icon"
        size={22}
        name={`${names}_messages_button`}
        label={t('ext.messages.more_menu.messages')}
        badge={unread}
        onClick={() => navigation.pushNamed(messagesList)}
      />
      <IconButton
        look="round"
        icon="ext/header_customer_icon"
        size={22}
        name={`${names}_profile_button`}
        label={t('customer.more_menu.profile')}
        onClick={() => navigation.pushNamed(customerProfile)}
      />
    </header>
  )
}
