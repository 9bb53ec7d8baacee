import { ShareService } from '../../../core/device/share'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { referFriendScreen } from '../../invitations/referFriendScreen'

export const ExtReferFriendScreen = referFriendScreen({
  texts: 'ext.invitations.refer_friend',
  termsView: 'terms_tap_gesture',
  promoter: ({ identifierNumber }) => identifierNumber,
  share: ({ domain, link }) =>
    services.get(ShareService).shareText(t('ext.invitations.refer_friend.shared_message', { domain, link })),
  done: 'ext.invitations.refer_friend.success.done',
})
