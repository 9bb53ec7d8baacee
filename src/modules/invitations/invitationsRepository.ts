import { firstValueFrom, map } from 'rxjs'
import { spend } from '../../core/changes/spend'
import { ApiException } from '../../core/errors'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { InvitationExpiredError, InvitationInvalidError } from './errors'
import { Invitation } from './invitation'

export interface Friend {
  firstName: string
  lastName: string
  targetEmail: string
}

export class InvitationsRepository {
  static readonly standard = () => new InvitationsRepository(services.get(MembersBackEnd).client)

  readonly #client: Client
  readonly #list
  readonly #one

  constructor(client: Client = 'platform') {
    this.#client = client
    this.#list = listResource(Invitation, () => ({ client, path: '/me/sent-mgm-invitations', member: true }))
    this.#one = itemResource(Invitation, (id) => ({
      client,
      path: path`/me/sent-mgm-invitations/${id}`,
      member: true,
    }))
  }

  /** The newest first. */
  watchInvitations() {
    return this.#list
      .watch()
      .pipe(map((all) => all.toSorted((a, b) => (b.auditCD?.getTime() ?? 0) - (a.auditCD?.getTime() ?? 0))))
  }

  watchInvitation(id: number) {
    return this.#one.watch(id)
  }

  refreshInvitations() {
    return this.#list.refresh()
  }

  refreshInvitation(id: number) {
    return this.#one.refresh(id)
  }

  /** The friend gets one mail: when the answer is lost, it looks whether the invitation is there. */
  async sendInvitation(friend: Friend) {
    const sentTo = async () => {
      const all = await firstValueFrom(this.#list.watch())
      return all.filter(({ targetEmail }) => targetEmail === friend.targetEmail).length
    }
    await spend({
      name: `Invitation to ${friend.targetEmail}`,
      send: async () => {
        await this.#post('/me/sent-mgm-invitations', friend)
        return true
      },
      before: sentTo,
      look: async (before) => {
        await this.#list.refresh()
        return (await sentTo()) > before || null
      },
      changes: [Invitation],
      reread: () => this.#list.reread(),
      unclear: t('invitations.add.unclear'),
    })
  }

  resendInvitation(id: number) {
    return spend({
      name: `Invitation ${id}`,
      send: () => this.#post(path`/me/sent-mgm-invitations/${id}/resend`),
      changes: [Invitation],
      reread: () => this.#one.reread(id),
      unclear: t('invitations.add.unclear'),
    })
  }

  /** Whether a friend's link still counts: fails when it doesn't. */
  async lookupInvitation(token: string) {
    try {
      await services.get(ApiClient).request({ client: this.#client, path: path`/invitations/${token}` })
    } catch (error) {
      const code = error instanceof ApiException && error.code
      if (code === 'CUS_INVITATION_INVALID')
        throw new InvitationInvalidError(t('invitations.errors.invitation.invalid'))
      if (code === 'CUS_INVITATION_LINK_EXPIRED')
        throw new InvitationExpiredError(t('invitations.errors.invitation.expired'))
      throw error
    }
  }

  #post(to: string, body?: object) {
    return services.get(ApiClient).request({ client: this.#client, method: 'POST', path: to, body, member: true })
  }
}
