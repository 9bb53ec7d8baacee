import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { Invitation } from './invitation'
import { invitationAdd, invitationDetails, invitationsList, referFriend } from './routes'

const screens = () => import('./screens')

export const invitationsModule: Module = {
  name: 'invitations',
  models: [Invitation],
  pages: [
    page(invitationsList, async () => (await screens()).InvitationsScreen),
    page(invitationAdd, async () => (await screens()).InvitationAddScreen),
    page(invitationDetails, async () => (await screens()).InvitationDetailsScreen),
    page(referFriend, async () => (await import('./platformReferFriendScreen')).ReferFriendScreen),
  ],
  links: [link({ path: '/invitations/invitations', opens: invitationsList })],
}
