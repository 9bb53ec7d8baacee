import { randomInt, randomUUID } from 'node:crypto'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { type Feature, Refusal } from './backEnds.ts'
import { mobileOf } from './customer.ts'
import { demandCode } from './oneTimeCode.ts'
import { partnerPage } from './partnerPage.ts'
import { password, webSite } from './store.ts'

/** Why these members can't log in as others do, by their first names; `password`: the check before it lets them pass. */
const refusals: Record<
  string,
  { at: 'check' | 'password'; status: ContentfulStatusCode; error: string; text: string }
> = {
  jan: {
    at: 'check',
    status: 403,
    error: 'CUSTOMER_NOT_CONFIRMED',
    text: 'Bitte bestätige zuerst deine E-Mail-Adresse.',
  },
  eva: { at: 'check', status: 403, error: 'CUSTOMER_PASSWORD_EXPIRED', text: 'Dein Passwort ist abgelaufen.' },
  ida: { at: 'check', status: 403, error: 'FEDERATED_CUSTOMER_WRONG_FLOW', text: 'Bitte logge dich mit Google ein.' },
  ole: {
    at: 'password',
    status: 403,
    error: 'CUSTOMER_BLOCKED_DUE_TO_WRONG_PASSWORD',
    text: 'Dein Konto ist nach mehreren falschen Passwörtern gesperrt. Setz dein Passwort zurück, um es zu öffnen.',
  },
}
const nameOf = (login: string) => login.split('.')[0]!

export const authorization: Feature = ({ gateway, platform, partners, store }) => {
  /** The codes that partners' login pages have given out, each for one log-in. */
  const partnerCodes = new Map<string, number>()

  const find = (username: unknown) => {
    const member = store.members.find(({ login }) => login === String(username).toLowerCase())
    if (!member) throw new Refusal(401, 'CUSTOMER_WRONG_LOGIN_OR_PASSWORD')
    return member
  }
  const refuse = (login: string, at: 'check' | 'password') => {
    const refusal = refusals[nameOf(login)]
    if (refusal?.at === at) throw new Refusal(refusal.status, refusal.error, refusal.text)
  }

  gateway.post('/iamKey/login-check', async ({ req, body }) => {
    refuse(find((await req.json()).username).login, 'check')
    return body(null, 204)
  })

  gateway.post('/iamKey/login', async ({ req, json }) => {
    const body = await req.json()
    const member = find(body.username)
    refuse(member.login, 'check')
    refuse(member.login, 'password')
    if (body.password !== password) throw new Refusal(401, 'CUSTOMER_WRONG_LOGIN_OR_PASSWORD')
    if (nameOf(member.login) === 'paul') demandCode(store, req, body, mobileOf(store, member))
    return json(store.openSession(member.id))
  })

  gateway.post('/iamKey/login-with-social', async ({ req, json }) => {
    const { socialCode } = await req.json()
    const id = partnerCodes.get(socialCode)
    partnerCodes.delete(socialCode)
    if (id === undefined) throw new Refusal(403, 'LOGIN_SESSION_EXPIRED', 'Der Code ist verbraucht.')
    if (!id)
      throw new Refusal(400, 'VALIDATION_ERROR', 'Bitte prüfe deine Angaben.', {
        violations: [{ code: 'CONSTRAINT_NOT_BLANK', path: 'lastName', message: 'darf nicht leer sein' }],
      })
    return json(store.openSession(id))
  })

  gateway.post('/iamToken/log-out', async ({ req, body }) => {
    store.closeSession((await req.json()).AccessToken)
    return body(null, 204)
  })

  gateway.post('/iamKey/password-reset', async ({ req, body }) => {
    const { email } = await req.json()
    if (!store.members.some(({ login }) => login === email)) throw new Refusal(404, 'USER_NOT_FOUND')
    const username = encodeURIComponent(Buffer.from(email).toString('base64'))
    const link = `${webSite}/resetpassword?code=${randomInt(100_000, 1_000_000)}&username=${username}`
    store.send('mail', email, `Setz dein Passwort zurück: ${link}`)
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
    const codeFor = (id: number) => {
      const code = randomUUID()
      partnerCodes.set(code, id)
      return back({ code })
    }
    return html(
      partnerPage(`Anmelden mit ${req.param('provider')}`, {
        'Weiter als Ida Sommer': codeFor(100239),
        'Weiter mit einem Konto ohne Nachnamen': codeFor(0),
        Abbrechen: back({ error: 'access_denied' }),
        'Eine Störung beim Anbieter': back({
          error: 'server_error',
          error_description: 'Der Anbieter ist gerade nicht erreichbar.',
        }),
      }),
    )
  })
}
