import { ShareService } from '../../core/device/share'
import { services } from '../../core/services'
import { referFriendScreen } from './referFriendScreen'

export const ReferFriendScreen = referFriendScreen({
  texts: 'invitations.refer_friend',
  subtitle: 'invitations.refer_friend.subtitle',
  termsView: 'terms_and_conditions_link',
  promoter: ({ mainIdentifier }) => mainIdentifier,
  share: ({ link }) => services.get(ShareService).shareUrl(link),
})
