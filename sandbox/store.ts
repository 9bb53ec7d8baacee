import { randomBytes } from 'node:crypto'
import type { Settings } from '../src/app/settings.ts'

export interface Member {
  id: number
  login: string
  firstName: string
  lastName: string
  /** What the desk tells about this member. */
  about: string
}

export const password = 'Ruvo-Extras-1'
/** The programme's web site; the app opens links to it itself. */
export const webSite = 'https://www.ruvo.example'

const member = (id: number, login: string, firstName: string, lastName: string, about: string): Member => ({
  id,
  login: `${login}@example.com`,
  firstName,
  lastName,
  about,
})
const members = [
  member(100234, 'erika.mustermann', 'Erika', 'Mustermann', 'has everything'),
  member(100235, 'lena.neumann', 'Lena', 'Neumann', 'new, has nothing yet'),
  member(100236, 'paul.beispiel', 'Paul', 'Beispiel', 'log-in and changes need a one-time code'),
  member(100237, 'tim.schreiber', 'Tim', 'Schreiber', 'has no mobile number'),
  member(100238, 'anna.vogt', 'Anna', 'Vogt', 'must accept the terms again'),
  member(100239, 'ida.sommer', 'Ida', 'Sommer', 'signed up with Google'),
  member(100240, 'max.mustermann', 'Max', 'Mustermann', "Erika's household"),
  member(100241, 'jan.becker', 'Jan', 'Becker', 'has not confirmed his address'),
  member(100242, 'eva.koch', 'Eva', 'Koch', 'has an expired password'),
  member(100243, 'ole.brandt', 'Ole', 'Brandt', 'is blocked after wrong passwords'),
  member(100244, 'nina.wolf', 'Nina', 'Wolf', 'has no card'),
  member(100245, 'kai.berger', 'Kai', 'Berger', 'signs up with Google, and is new'),
]
const samples = new Map(members.map(({ id, firstName }) => [id, firstName.toLowerCase()]))
/** Which of these it is, such as "erika". Who has registered since is none of them, whatever he is called. */
export const sampleOf = ({ id }: Member) => samples.get(id) ?? ''
/** The others have something of most things. */
export const hasEverything = (member: Member) => sampleOf(member) === 'erika'
/** Not even what the programme gives to all: every list is empty. */
export const hasNothing = (member: Member) => sampleOf(member) === 'lena'
/** Has bought and chosen nothing yet, as all who register. */
export const isNew = (member: Member) => ['lena', 'kai', ''].includes(sampleOf(member))

interface Sent {
  time: string
  kind: 'text message' | 'mail'
  to: string
  text: string
}

/** What the app has told of its use. */
export interface Report {
  what: 'analytics' | 'performance' | 'crashes'
  user: string | null
  name?: string
  parameters?: object
  message?: string
  duration?: number
  attributes?: object
}

export type Network = 'good' | 'slow' | 'none' | 'maintenance'

/**
 * What can go wrong with a single call: it fails; it hangs. And with one that changes something: it is carried out and its
 * answer is lost; the gateway stops waiting for it, and it is carried out 5 s later; it is carried out twice, since the
 * browser sends it again.
 */
export type Mishap = 'fail-next-call' | 'hang-next-call' | 'lose-next-answer' | 'late-next-call' | 'repeat-next-call'

/** Money that was taken, in minor units. */
export interface Charge {
  time: string
  member: Member['id']
  /** What was bought: two charges for one purchase are one too many. */
  purchase: string
  amount: number
  currency: string
  about: string
}

/** What the back ends hold. They share it, so that what one changes the others show. */
export class Store {
  members: readonly Member[] = members
  readonly sent: Sent[] = []
  /** The latest first. */
  reports: readonly Report[] = []
  /** What the operator has set for all phones. */
  remoteConfig: Readonly<Record<string, string>> = {}
  network: Network = 'good'
  /** Whether the back ends leave out what they may: see `bare.ts`. */
  isBare = false
  /** Which app the phones get; without one, what the settings say. */
  edition: Settings['edition'] | undefined
  /** Each mishap that is still to come, with a part of the address that it waits for. */
  readonly mishaps = new Map<Mishap, string>()
  /** The latest first. */
  readonly ledger: Charge[] = []

  #latestId = members.at(-1)!.id
  readonly #access = new Map<string, number>()
  readonly #refresh = new Map<string, number>()
  readonly #records = new Map<string, unknown>()

  addMember(who: Pick<Member, 'login' | 'firstName' | 'lastName'>) {
    const added: Member = { ...who, id: ++this.#latestId, about: 'has just registered' }
    this.members = [...this.members, added]
    return added
  }

  removeMember({ id }: Member) {
    this.members = this.members.filter((member) => member.id !== id)
  }

  openSession(id: number) {
    const secret = () => randomBytes(12).toString('hex')
    const token = { access_token: `access.${id}.${secret()}`, refresh_token: `refresh.${id}.${secret()}` }
    this.#access.set(token.access_token, id)
    this.#refresh.set(token.refresh_token, id)
    return { ...token, token_type: 'Bearer' }
  }

  /** A refresh token serves once. */
  renewSession(refreshToken: string) {
    const id = this.#refresh.get(refreshToken)
    this.#refresh.delete(refreshToken)
    return id === undefined ? undefined : this.openSession(id)
  }

  memberOf(accessToken: string) {
    const id = this.#access.get(accessToken)
    return this.members.find((member) => member.id === id)
  }

  /** All open sessions, for a sandbox that is to know the same phones. */
  get sessions() {
    return { access: [...this.#access], refresh: [...this.#refresh] }
  }

  adopt({ access, refresh }: Store['sessions']) {
    for (const [token, id] of access) this.#access.set(token, id)
    for (const [token, id] of refresh) this.#refresh.set(token, id)
  }

  closeSession(accessToken: string) {
    this.#access.delete(accessToken)
  }

  revoke(refreshToken: string) {
    this.#refresh.delete(refreshToken)
  }

  /** The access tokens are too old; `whole` refuses the new ones too. */
  expireSessions({ whole }: { whole: boolean }) {
    this.#access.clear()
    if (whole) this.#refresh.clear()
  }

  charge(member: Member, charge: Omit<Charge, 'time' | 'member'>) {
    this.ledger.unshift({ time: new Date().toISOString(), member: member.id, ...charge })
  }

  /** Whether it happens to this call. */
  suffers(mishap: Mishap, address: string) {
    const part = this.mishaps.get(mishap)
    return part !== undefined && address.includes(part) && this.mishaps.delete(mishap)
  }

  /** Appears on the desk, as if it had reached a phone or a mailbox. */
  send(kind: Sent['kind'], to: string, text: string) {
    this.sent.unshift({ time: new Date().toLocaleTimeString('de'), kind, to, text })
  }

  /** A feature's records of one member, made when they are first asked for. */
  of<T>(member: Member, feature: string, make: (member: Member) => T): T {
    const key = `${feature}/${member.id}`
    if (!this.#records.has(key)) this.#records.set(key, make(member))
    return this.#records.get(key) as T
  }
}

/** A plain date so many days from now: the samples never grow old. */
export function day(fromNow: number) {
  const date = new Date()
  date.setDate(date.getDate() + fromNow)
  return date.toLocaleDateString('sv')
}
export const instant = (fromNow: number, time: string) => new Date(`${day(fromNow)}T${time}`).toISOString()
