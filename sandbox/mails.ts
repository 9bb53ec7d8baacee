import { randomInt } from 'node:crypto'
import { Refusal } from './backEnds.ts'
import { type Member, type Store, webSite } from './store.ts'

/** The codes of the links in mails, each good for one use. */
const sent = new WeakMap<Store, Map<string, Member>>()

export function mailLink(store: Store, member: Member, path: string, text: string) {
  const code = String(randomInt(100_000, 1_000_000))
  sent.set(store, new Map(sent.get(store)).set(code, member))
  const username = encodeURIComponent(Buffer.from(member.login).toString('base64'))
  store.send('mail', member.login, `${text}: ${webSite}/${path}?code=${code}&username=${username}`)
}

export const mailConfirmation = (store: Store, member: Member) =>
  mailLink(store, member, 'confirmsignup', 'Bestätige deine E-Mail-Adresse')

/** Whose link it was; refuses with `error` what was never sent, or was used. */
export function useLink(store: Store, code: unknown, username: unknown, error: string) {
  const links = sent.get(store)
  const member = links?.get(String(code))
  if (!links || member?.login !== username) throw new Refusal(400, error)
  links.delete(String(code))
  return member!
}
