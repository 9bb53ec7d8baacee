import { type Module, page } from '../../../core/module'
import { referFriend } from '../../invitations/routes'

export const extInvitationsModule: Module = {
  name: 'ext/invitations',
  pages: [page(referFriend, async () => (await import('./ExtReferFriendScreen')).ExtReferFriendScreen)],
}
