import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { invitationsList } from './routes'

export const invitationsModule: Module = {
  name: 'invitations',
  links: [link({ path: '/invitations/invitations', opens: invitationsList })],
}
