import { ApiClient, type Client } from '../../core/network/apiClient'
import { ApiException, ToldException } from '../../core/network/errors'
import { path } from '../../core/network/path'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'

/** Nobody needs the invitation to register, so he may go on without it. */
export class InvitationInvalidError extends ToldException {}
export class InvitationExpiredError extends InvitationInvalidError {}

/** Whether a friend's link still counts: fails when it doesn't. */
export async function checkInvitation(client: Client, token: string) {
  try {
    await services.get(ApiClient).request({ client, path: path`/invitations/${token}` })
  } catch (error) {
    const code = error instanceof ApiException && error.code
    if (code === 'CUS_INVITATION_INVALID') throw new InvitationInvalidError(t('invitations.errors.invitation.invalid'))
    if (code === 'CUS_INVITATION_LINK_EXPIRED')
      throw new InvitationExpiredError(t('invitations.errors.invitation.expired'))
    throw error
  }
}
