import type { HonoRequest } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { Refusal } from './backEnds.ts'
import { mobileOf } from './customer.ts'
import { mailLink } from './mails.ts'
import { demandCode } from './oneTimeCode.ts'
import { type Member, password, type Store, sampleOf } from './store.ts'

interface Refused {
  /** `password`: the check before it lets the member pass. */
  at: 'check' | 'password'
  status: ContentfulStatusCode
  error: string
  text: string
}

export const unconfirmed: Refused = {
  at: 'check',
  status: 403,
  error: 'CUSTOMER_NOT_CONFIRMED',
  text: 'Bitte bestätige zuerst deine E-Mail-Adresse.',
}
export const byPartner: Refused = {
  at: 'check',
  status: 403,
  error: 'FEDERATED_CUSTOMER_WRONG_FLOW',
  text: 'Bitte logge dich mit Google ein.',
}
/** Why these members can't log in as others do, by their first names. */
const refusals: Record<string, Refused> = {
  jan: unconfirmed,
  eva: {
    at: 'check',
    status: 403,
    error: 'CUSTOMER_PASSWORD_EXPIRED',
    text: 'Dein Passwort ist abgelaufen. Vergib unter „Passwort vergessen?“ ein neues.',
  },
  ida: byPartner,
  kai: byPartner,
  ole: {
    at: 'password',
    status: 403,
    error: 'CUSTOMER_BLOCKED_DUE_TO_WRONG_PASSWORD',
    text: 'Dein Konto ist nach mehreren falschen Passwörtern gesperrt. Setz dein Passwort zurück, um es zu öffnen.',
  },
}

interface Account {
  password: string
  /** The platform's members may choose a name of their own beside their address. */
  username?: string
  refused?: Refused
}

export const accountOf = (store: Store, member: Member) =>
  store.of<Account>(member, 'account', () => ({ password, refused: refusals[sampleOf(member)] }))

export const passwordRule = /^(?=.*\d)(?=.*[A-Z]).{8,}$/

const unknown = 'CUSTOMER_WRONG_LOGIN_OR_PASSWORD'

export function findMember(store: Store, login: unknown, error = unknown) {
  const name = String(login).toLowerCase()
  const member = store.members.find((one) => one.login === name || accountOf(store, one).username === name)
  if (!member) throw new Refusal(401, error)
  return member
}

export function refuse(store: Store, member: Member, at: Refused['at']) {
  const { refused } = accountOf(store, member)
  if (refused?.at !== at) return
  // The platform's members ask for theirs, and its link is another.
  if (refused.error === 'CUSTOMER_PASSWORD_EXPIRED' && store.edition !== 'platform') mailReset(store, member)
  throw new Refusal(refused.status, refused.error, refused.text)
}

export const mailReset = (store: Store, member: Member) =>
  mailLink(store, member, 'resetpassword', 'Setz dein Passwort zurück')

interface Credentials {
  username?: unknown
  password?: unknown
  Session?: unknown
}

/** Opens a session with a password. `error` is the back end's word for a wrong one. */
export function enter(store: Store, req: HonoRequest, given: Credentials, error = unknown) {
  const member = findMember(store, given.username, error)
  refuse(store, member, 'check')
  refuse(store, member, 'password')
  if (given.password !== accountOf(store, member).password) throw new Refusal(401, error)
  if (sampleOf(member) === 'paul') demandCode(store, req, given, mobileOf(store, member))
  return store.openSession(member.id)
}
