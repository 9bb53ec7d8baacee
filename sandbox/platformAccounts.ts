import { accountOf, enter, findMember, passwordRule } from './accounts.ts'
import { type Feature, Refusal } from './backEnds.ts'
import { customerOf } from './customer.ts'
import { mailToken, useToken } from './mails.ts'
import { enterByPartner } from './partnerCodes.ts'

const wrongLogin = 'USER_INVALID_LOGIN_OR_PASSWORD'
const invalid = (text: string) => new Refusal(400, 'VALIDATION_ERROR', text)
const tooWeak = () => invalid('Das Passwort braucht 8 Zeichen, eine Ziffer und einen Großbuchstaben.')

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

  platform.post('/password-reset', async ({ req, body }) => {
    const { email, login = email } = await req.json()
    mailToken(store, findMember(store, login, wrongLogin), 'reset-password', 'Setz dein Passwort zurück')
    return body(null, 204)
  })
  platform.post('/password-change', async ({ req, body }) => {
    const { token, newPassword } = await req.json()
    if (!passwordRule.test(newPassword)) throw tooWeak()
    const member = useToken(store, token, 'VALIDATION_ERROR')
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
    if (useToken(store, token, 'VALIDATION_ERROR') !== member) throw invalid('Der Link gehört zu einem anderen Konto.')
    customerOf(store, member).emailConfirmed = true
    return body(null, 204)
  })
  platform.post('/me/accept-terms-and-conditions', ({ body, var: { member } }) => {
    const accepted = { termAndConditionAcceptedDate: new Date().toISOString(), expiredTermsAndConditions: false }
    Object.assign(customerOf(store, member), accepted)
    return body(null, 204)
  })
}
