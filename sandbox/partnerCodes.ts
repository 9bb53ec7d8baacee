import { randomUUID } from 'node:crypto'
import { empty, Refusal } from './backEnds.ts'
import type { Store } from './store.ts'

/** The codes that partners' login pages have given out, each for one member; 0 stands for an account that lacks a name. */
const given = new WeakMap<Store, Map<string, number>>()

const codesOf = (store: Store) => {
  const codes = given.get(store) ?? new Map<string, number>()
  given.set(store, codes)
  return codes
}

export function codeFor(store: Store, id: number) {
  const code = randomUUID()
  codesOf(store).set(code, id)
  return code
}

/** Somebody has registered with the account behind this code: it logs him in. */
export function bindCode(store: Store, code: string, id: number) {
  if (!codesOf(store).has(code)) throw usedUp()
  codesOf(store).set(code, id)
}

/** Opens a session with a partner's account. Its code serves for one. */
export function enterByPartner(store: Store, code: string) {
  const id = codesOf(store).get(code)
  if (id === undefined) throw usedUp()
  if (!id) throw empty('lastName')
  codesOf(store).delete(code)
  return store.openSession(id)
}

const usedUp = () => new Refusal(403, 'LOGIN_SESSION_EXPIRED', 'Der Code ist verbraucht.')
