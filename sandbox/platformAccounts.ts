import { accountOf, enter, findMember, passwordRule } from './accounts.ts'
import { type Feature, invalid, Refusal } from './backEnds.ts'
import { customerOf } from './customer.ts'
import { acceptInvitation } from './friends.ts'
import { mailToken, useToken } from './mails.ts'
import { bindCode, enterByPartner } from './partnerCodes.ts'
import { answersOf } from './securityQuestions.ts'
import type { Store } from './store.ts'

const wrongLogin = 'USER_INVALID_LOGIN_OR_PASSWORD'
const stale = ['VALIDATION_ERROR', 'Dieser Link gilt nicht mehr. Lass dir einen neuen schicken.'] as const
const tooWeak = () => invalid('Das Passwort braucht 8 Zeichen, eine Ziffer und einen Großbuchstaben.')

interface Enrollment {
  firstName: string
  lastName: string
  login?: string
  password?: string
  /** The code of a partner's account, which stands for a password. */
  token?: string
  identifierNo?: string
  birthDate?: string
  address: { email: string; mobile: string }
  permissions?: Record<string, boolean>
  authAnswers?: readonly { questionId: number; answer: string }[]
  invitationToken?: string
}

/** Makes a member of a newcomer, who can log in at once. */
function enroll(store: Store, given: Enrollment) {
  const { firstName, lastName, password, token, address, permissions = {}, authAnswers = [] } = given
  const login = address.email.toLowerCase()
  const username = given.login?.toLowerCase()
  if (
    store.members.some(
      (member) => member.login === login || (username && accountOf(store, member).username === username),
    )
  )
    throw new Refusal(409, 'USER_ALREADY_EXISTS', 'Zu dieser Adresse oder diesem Namen gibt es schon ein Konto.')
  if (!token && !passwordRule.test(password ?? '')) throw tooWeak()
  const member = store.addMember({ login, firstName, lastName })
  if (token) bindCode(store, token, member.id)
  Object.assign(accountOf(store, member), { password, username })
  Object.assign(customerOf(store, member), {
    birthDate: given.birthDate?.slice(0, 10) ?? null,
    address,
    permissions,
    emailConfirmed: false,
    termAndConditionAcceptedDate: new Date().toISOString(),
    identifiers: given.identifierNo ? [{ identifierNo: given.identifierNo }] : [],
    mainIdentifier: given.identifierNo ?? null,
  })
  for (const { questionId, answer } of authAnswers) answersOf(store, member).set(questionId, answer)
  acceptInvitation(store, given.invitationToken, member)
  mailToken(store, member, 'confirm-email', 'Bestätige deine E-Mail-Adresse')
}

/** The log-in of the platform's own edition, which knows no partner gateway. */
export const platformAccounts: Feature = ({ platform, store }) => {
  const session = (token: object) => ({ ...token, expires_in: 900, scope: 'read write' })

  platform.post('/login', async ({ req, json }) => json(session(enter(store, req, await req.parseBody(), wrongLogin))))
  platform.post('/login-with-social', async ({ req, json }) =>
    json(session(enterByPartner(store, String((await req.parseBody()).token)))),
  )
  platform.post('/refresh-token', async ({ req, json }) => {
    const token = store.renewSession(String((await req.parseBody()).refresh_token))
    if (!token) throw new Refusal(401, 'TOKEN_EXPIRED')
    return json(session(token))
  })
  platform.post('/revoke_token', async ({ req, body }) => {
    store.revoke(String((await req.parseBody()).refresh_token))
    return body(null, 204)
  })

  for (const path of ['/enrollment', '/quick-enrollment', '/social-enrollment'])
    platform.post(path, async ({ req, body }) => {
      enroll(store, await req.json())
      return body(null, 204)
    })

  platform.post('/password-reset', async ({ req, body }) => {
    const { email, login = email } = await req.json()
    mailToken(store, findMember(store, login, wrongLogin), 'reset-password', 'Setz dein Passwort zurück')
    return body(null, 204)
  })
  platform.post('/password-change', async ({ req, body }) => {
    const { token, newPassword } = await req.json()
    if (!passwordRule.test(newPassword)) throw tooWeak()
    const member = useToken(store, token, ...stale)
    Object.assign(accountOf(store, member), { password: newPassword, refused: undefined })
    return body(null, 204)
  })
  platform.post('/me/password-change', async ({ req, body, var: { member } }) => {
    const { oldPassword, newPassword } = await req.json()
    const account = accountOf(store, member)
    if (oldPassword !== account.password) throw invalid('Das bisherige Passwort stimmt nicht.')
    if (!passwordRule.test(newPassword)) throw tooWeak()
    account.password = newPassword
    return body(null, 204)
  })
  platform.post('/me/email-confirmation', async ({ req, body, var: { member } }) => {
    const { token } = await req.json()
    if (useToken(store, token, ...stale) !== member) throw invalid('Der Link gehört zu einem anderen Konto.')
    customerOf(store, member).emailConfirmed = true
    return body(null, 204)
  })
  platform.post('/me/accept-terms-and-conditions', ({ body, var: { member } }) => {
    const accepted = { termAndConditionAcceptedDate: new Date().toISOString(), expiredTermsAndConditions: false }
    Object.assign(customerOf(store, member), accepted)
    return body(null, 204)
  })
}
