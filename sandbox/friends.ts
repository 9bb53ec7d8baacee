import { type Feature, invalid, notFound, Refusal } from './backEnds.ts'
import { hasEverything, type Member, type Store, webSite } from './store.ts'

const statusNames = { S: 'Verschickt', E: 'Angemeldet', X: 'Abgelaufen' }

interface Invitation {
  id: number
  customerId: number
  firstName?: string
  lastName?: string
  targetEmail: string
  status: keyof typeof statusNames
  auditCD: string
  expirationDate: string
  targetCustomerId?: number
  enrollmentDate?: string
}

const days = (fromNow: number) => new Date(Date.now() + fromNow * 86_400_000).toISOString()

const issue = (member: Member): Invitation[] =>
  hasEverything(member)
    ? [
        {
          id: 88041,
          customerId: member.id,
          firstName: 'Jonas',
          lastName: 'Albrecht',
          targetEmail: 'jonas.albrecht@example.com',
          status: 'S',
          auditCD: days(-3),
          expirationDate: days(27),
        },
        {
          id: 88012,
          customerId: member.id,
          firstName: 'Max',
          lastName: 'Mustermann',
          targetEmail: 'max.mustermann@example.com',
          status: 'E',
          auditCD: days(-88),
          expirationDate: days(-58),
          targetCustomerId: 100240,
          enrollmentDate: days(-87),
        },
        {
          id: 87990,
          customerId: member.id,
          targetEmail: 'nina.frank@example.com',
          status: 'X',
          auditCD: days(-152),
          expirationDate: days(-122),
        },
      ]
    : []

const invitationsOf = (store: Store, member: Member) => store.of(member, 'invitations', issue)
const tokenOf = ({ id }: Invitation) => `invite-${id}`
const told = (invitation: Invitation) => ({ ...invitation, statusName: statusNames[invitation.status] })

const findByToken = (store: Store, token: unknown) =>
  store.members.flatMap((member) => invitationsOf(store, member)).find((invitation) => tokenOf(invitation) === token)

/** A newcomer has registered with a friend's link. */
export function acceptInvitation(store: Store, token: unknown, newcomer: Member) {
  const invitation = findByToken(store, token)
  if (invitation?.status === 'S')
    Object.assign(invitation, { status: 'E', targetCustomerId: newcomer.id, enrollmentDate: days(0) })
}

export const friends: Feature = ({ platform, gateway, store }) => {
  let latest = 88100
  const mail = (invitation: Invitation) =>
    store.send(
      'mail',
      invitation.targetEmail,
      `Komm zu Ruvo Extras: ${webSite}/enrollment?invitationToken=${tokenOf(invitation)}`,
    )
  const find = (member: Member, id: string) => {
    const invitation = invitationsOf(store, member).find((one) => String(one.id) === id)
    if (!invitation) throw notFound()
    return invitation
  }
  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me/sent-mgm-invitations', ({ json, var: { member } }) => json(invitationsOf(store, member).map(told)))
    backEnd.get('/me/sent-mgm-invitations/:id', ({ req, json, var: { member } }) =>
      json(told(find(member, req.param('id')))),
    )
    backEnd.post('/me/sent-mgm-invitations', async ({ req, body, var: { member } }) => {
      const { firstName, lastName, targetEmail } = await req.json()
      if (store.members.some(({ login }) => login === targetEmail))
        throw invalid('Unter dieser Adresse ist schon jemand Mitglied.')
      const invitation: Invitation = {
        id: ++latest,
        customerId: member.id,
        firstName,
        lastName,
        targetEmail,
        status: 'S',
        auditCD: days(0),
        expirationDate: days(30),
      }
      invitationsOf(store, member).push(invitation)
      mail(invitation)
      return body(null, 204)
    })
    backEnd.post('/me/sent-mgm-invitations/:id/resend', ({ req, body, var: { member } }) => {
      mail(find(member, req.param('id')))
      return body(null, 204)
    })
    backEnd.get('/invitations/:token', ({ req, json }) => {
      const token = req.param('token')
      const invitation = findByToken(store, token)
      if (token.startsWith('old') || invitation?.status === 'X') throw new Refusal(400, 'CUS_INVITATION_LINK_EXPIRED')
      if (invitation?.status !== 'S') throw new Refusal(400, 'CUS_INVITATION_INVALID')
      return json(told(invitation))
    })
  }
}
