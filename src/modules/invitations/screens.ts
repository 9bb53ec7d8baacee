// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { InvitationAddScreen } from './InvitationAddScreen'
export { InvitationDetailsScreen } from './InvitationDetailsScreen'
export { InvitationsScreen } from './InvitationsScreen'
