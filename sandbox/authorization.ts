import { randomInt } from 'node:crypto'
import { type Feature, Refusal } from './backEnds.ts'
import { password, webSite } from './store.ts'

export const authorization: Feature = ({ gateway, store }) => {
  gateway.post('/iamKey/login', async ({ req, json }) => {
    const body = await req.json()
    const member = store.members.find(({ login }) => login === String(body.username).toLowerCase())
    if (!member || body.password !== password) throw new Refusal(401, 'CUSTOMER_WRONG_LOGIN_OR_PASSWORD')
    return json(store.openSession(member.id))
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
}
