import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { Invitation } from './invitation'
import { InvitationsRepository } from './invitationsRepository'
import { invitationAdd, invitationDetails, invitationsList, referFriend } from './routes'

export const invitationsModule: Module = {
  name: 'invitations',
  services: (services) => services.lazy(InvitationsRepository, () => new InvitationsRepository()),
  models: [Invitation],
  pages: [
    page(invitationsList, async () => (await import('./InvitationsScreen')).InvitationsScreen),
    page(invitationAdd, async () => (await import('./InvitationAddScreen')).InvitationAddScreen),
    page(invitationDetails, async () => (await import('./InvitationDetailsScreen')).InvitationDetailsScreen),
    page(referFriend, async () => (await import('./platformReferFriendScreen')).ReferFriendScreen),
  ],
  links: [link({ path: '/invitations/invitations', opens: invitationsList })],
}
