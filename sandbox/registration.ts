import { randomInt } from 'node:crypto'
import { accountOf, passwordRule, unconfirmed } from './accounts.ts'
import { type Feature, Refusal } from './backEnds.ts'
import { customerOf } from './customer.ts'
import { acceptInvitation } from './friends.ts'
import { mailConfirmation } from './mails.ts'
import { demandCode } from './oneTimeCode.ts'

export const registration: Feature = ({ gateway, store }) => {
  /** The codes on their way, by the registration that asked for them. */
  const codes = new Map<string, { code: string; mobile: string }>()
  const verified = new Set<string>()

  gateway.post('/iamKey/otp-generation', async ({ req, body }) => {
    const { mobilenumber: mobile } = await req.json()
    if (!/^\+\d{8,}$/.test(mobile)) throw new Refusal(400, 'INVALID_PHONE_FORMAT')
    const code = String(randomInt(100_000, 1_000_000))
    codes.set(req.header('X-VYR-Presignup-id')!, { code, mobile })
    store.send('text message', mobile, `Dein Ruvo-Code: ${code}`)
    return body(null, 204)
  })

  gateway.post('/iamKey/otp-verification', async ({ req, body }) => {
    const id = req.header('X-VYR-Presignup-id')!
    const { mobileNumber } = await req.json()
    const sent = codes.get(id)
    if (!sent) throw new Refusal(400, 'OTP_EXPIRED')
    if (sent.mobile !== mobileNumber) throw new Refusal(400, 'MOBILE_MISMATCH')
    if (sent.code !== req.header('X-VYR-OTP-Token')) throw new Refusal(400, 'OTP_INVALID')
    codes.delete(id)
    verified.add(mobileNumber)
    return body(null, 204)
  })

  gateway.post('/iamKey/enrollment', async ({ req, body }) => {
    const data = await req.json()
    const { firstName, lastName, birthDate = null, password, address, permissions } = data
    const login = String(address.email).toLowerCase()
    if (store.members.some((member) => member.login === login)) throw new Refusal(409, 'USER_ALREADY_EXISTS')
    if (!passwordRule.test(password)) throw new Refusal(400, 'INVALID_PASSWORD_PATTERN')
    if (!verified.has(address.mobile)) demandCode(store, req, data, address.mobile)
    const member = store.addMember({ login, firstName, lastName })
    Object.assign(accountOf(store, member), { password, refused: unconfirmed })
    Object.assign(customerOf(store, member), { birthDate, address, permissions, identifiers: [] })
    acceptInvitation(store, data.invitationToken, member)
    mailConfirmation(store, member)
    return body(null, 204)
  })
}
