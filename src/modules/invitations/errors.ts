import { ToldException } from '../../core/errors'

/** Nobody needs the invitation to register, so he may go on without it. */
export class InvitationInvalidError extends ToldException {}
export class InvitationExpiredError extends InvitationInvalidError {}

/** There is no link that a friend could open. */
export class ReferFriendUnavailableError extends ToldException {}
