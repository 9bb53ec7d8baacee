import { randomInt } from 'node:crypto'
import { Refusal } from './backEnds.ts'
import { type Member, type Store, webSite } from './store.ts'

/** The codes of the links in mails, each good for one use. */
const sent = new WeakMap<Store, Map<string, Member>>()

function codeFor(store: Store, member: Member, start = '') {
  const code = start + randomInt(100_000, 1_000_000)
  sent.set(store, new Map(sent.get(store)).set(code, member))
  return code
}

export function mailLink(store: Store, member: Member, path: string, text: string) {
  const code = codeFor(store, member)
  const username = encodeURIComponent(Buffer.from(member.login).toString('base64'))
  store.send('mail', member.login, `${text}: ${webSite}/${path}?code=${code}&username=${username}`)
}

export const mailConfirmation = (store: Store, member: Member) =>
  mailLink(store, member, 'confirmsignup', 'Bestätige deine E-Mail-Adresse')

/** The platform's mails say no more than the code. */
export function mailToken(store: Store, member: Member, path: string, text: string) {
  store.send('mail', member.login, `${text}: ${webSite}/${path}?p=${tokenFor(store, member)}`)
}

/** Whose link it was; refuses with `error` what was never sent, or was used. */
export function useLink(store: Store, code: unknown, username: unknown, error: string) {
  if (sent.get(store)?.get(String(code))?.login !== username) throw new Refusal(400, error)
  return useToken(store, code, error)
}

export function useToken(store: Store, code: unknown, error: string, text?: string) {
  const links = sent.get(store)
  const member = links?.get(String(code))
  if (!links?.delete(String(code))) throw new Refusal(400, error, text)
  return member!
}

export const tokenFor = (store: Store, member: Member) => codeFor(store, member, 'token.')
