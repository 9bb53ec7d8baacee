import { accountOf, byPartner, enter, findMember, mailReset, passwordRule, refuse } from './accounts.ts'
import { type Feature, Refusal } from './backEnds.ts'
import { mailConfirmation, useLink } from './mails.ts'
import { codeFor, enterByPartner } from './partnerCodes.ts'
import { partnerPage } from './partnerPage.ts'
import type { Member } from './store.ts'

export const authorization: Feature = ({ gateway, platform, partners, store }) => {
  const account = (member: Member) => accountOf(store, member)

  gateway.post('/iamKey/login-check', async ({ req, body }) => {
    refuse(store, findMember(store, (await req.json()).username), 'check')
    return body(null, 204)
  })

  gateway.post('/iamKey/login', async ({ req, json }) => json(enter(store, req, await req.json())))

  gateway.post('/iamKey/login-with-social', async ({ req, json }) =>
    json(enterByPartner(store, (await req.json()).socialCode)),
  )

  gateway.post('/iamToken/log-out', async ({ req, body }) => {
    store.closeSession((await req.json()).AccessToken)
    return body(null, 204)
  })

  gateway.post('/iamKey/password-reset', async ({ req, body }) => {
    const { email } = await req.json()
    const member = store.members.find(({ login }) => login === String(email).toLowerCase())
    if (!member) throw new Refusal(404, 'USER_NOT_FOUND')
    if (account(member).refused === byPartner) throw new Refusal(403, 'FEDERATED_CUSTOMER_WRONG_FLOW')
    mailReset(store, member)
    return body(null, 204)
  })

  gateway.post('/iamKey/password-change', async ({ req, body }) => {
    const { confirmationCode, username, newPassword } = await req.json()
    if (!passwordRule.test(newPassword)) throw new Refusal(400, 'INVALID_PASSWORD_PATTERN')
    // That opens a blocked or expired account too.
    Object.assign(account(useLink(store, confirmationCode, username, 'INVALID_OTP')), {
      password: newPassword,
      refused: undefined,
    })
    return body(null, 204)
  })

  gateway.post('/iamKey/changepassword', async ({ req, body, var: { member } }) => {
    const { PreviousPassword, ProposedPassword } = await req.json()
    const { password } = account(member)
    if (PreviousPassword !== password) throw new Refusal(400, 'INVALID_OLD_PASSWORD')
    if (ProposedPassword === password) throw new Refusal(400, 'PASSWORD_PREVIOUSLY_USED')
    if (!passwordRule.test(ProposedPassword)) throw new Refusal(400, 'INVALID_PASSWORD_PATTERN')
    account(member).password = ProposedPassword
    return body(null, 204)
  })

  gateway.post('/iamKey/confirm-enrollment', async ({ req, body }) => {
    const { MFAcode, username } = await req.json()
    account(useLink(store, MFAcode, username, 'REGISTRATION_LINK_INVALID')).refused = undefined
    return body(null, 204)
  })

  gateway.post('/iamKey/reconfirm-enrollment', async ({ req, body }) => {
    mailConfirmation(store, findMember(store, (await req.json()).username))
    return body(null, 204)
  })

  gateway.post('/iamKey/refresh-token', async ({ req, json }) => {
    const token = store.renewSession((await req.json()).refresh_token)
    if (!token) throw new Refusal(401, 'TOKEN_EXPIRED')
    return json(token)
  })

  // Partners send the member back to this very server, where the app is.
  for (const [name, provider] of [
    ['FEDERATED_LOGIN_GOOGLE_URL', 'google'],
    ['FEDERATED_LOGIN_FACEBOOK_URL', 'facebook'],
  ])
    platform.get(`/parameters/${name}`, ({ req, json }) => {
      const { origin } = new URL(req.url)
      const query = new URLSearchParams({
        client_id: 'ruvo-app',
        response_type: 'code',
        redirect_uri: `${origin}/login-return`,
      })
      return json({ code: name, value: `${origin}/partners/federated-login/${provider}?${query}` })
    })

  partners.get('/federated-login/:provider', ({ req, html }) => {
    const back = (answer: Record<string, string>) => {
      const address = new URL(req.query('redirect_uri') ?? '/', req.url)
      for (const [key, value] of Object.entries(answer)) address.searchParams.set(key, value)
      address.searchParams.set('state', req.query('state') ?? '')
      return address.href
    }
    return html(
      partnerPage(`Anmelden mit ${req.param('provider')}`, {
        'Weiter als Ida Sommer': back({ code: codeFor(store, 100239) }),
        'Weiter als Kai Berger, der neu ist': back({ code: codeFor(store, 100245) }),
        'Weiter mit einem Konto ohne Nachnamen': back({ code: codeFor(store, 0) }),
        Abbrechen: back({ error: 'access_denied' }),
        'Eine Störung beim Anbieter': back({
          error: 'server_error',
          error_description: 'Der Anbieter ist gerade nicht erreichbar.',
        }),
      }),
    )
  })
}
