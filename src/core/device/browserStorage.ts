import { type DBSchema, type IDBPDatabase, openDB } from 'idb'
import { type Sealed, seal, unseal } from '../sealed'
import { inShell } from './inShell'
import type { Entries } from './phone'

const prefix = 'preferences.'

/** At hand without a wait: nearly every step of the start asks for one. */
export const browserPreferences: Entries = {
  get: async (key) => localStorage.getItem(prefix + key),
  async set(key, value) {
    if (value === null) localStorage.removeItem(prefix + key)
    else localStorage.setItem(prefix + key, value)
  },
  clear: async () => removeAll(prefix),
}

function removeAll(prefix: string) {
  for (const key of Object.keys(localStorage)) if (key.startsWith(prefix)) localStorage.removeItem(key)
}

interface DeviceSchema extends DBSchema {
  keychain: { key: string; value: Sealed }
  keys: { key: string; value: CryptoKey }
}

// Strict: an app that is killed right after a write finds the value at the next start.
const durable = { durability: 'strict' } as const

/** What the keychain may hold: nobody waits for the disk to hear that there is nothing, as on a new phone. */
const entry = (key: string) => `keychain.${key}`

/** The values are encrypted with a key that the browser uses for us but never shows. */
export class BrowserKeychain implements Entries {
  #opened: Promise<IDBPDatabase<DeviceSchema>> | undefined
  #key: Promise<CryptoKey> | undefined

  constructor() {
    // It opens while the app is still being read. A shell has a keychain of its own.
    if (!inShell) this.#device().catch(() => undefined)
  }

  async get(key: string) {
    if (!localStorage.getItem(entry(key))) return null
    const tx = (await this.#device()).transaction(['keychain', 'keys'])
    const [sealed, secret] = await Promise.all([
      tx.objectStore('keychain').get(key),
      tx.objectStore('keys').get('keychain'),
    ])
    return sealed && secret ? new TextDecoder().decode(await unseal(secret, sealed)) : null
  }

  async set(key: string, value: string | null) {
    if (value !== null) localStorage.setItem(entry(key), 'true')
    const sealed = value === null ? null : await seal(await this.#secret(), new TextEncoder().encode(value))
    const tx = (await this.#device()).transaction('keychain', 'readwrite', durable)
    if (sealed) tx.store.put(sealed, key)
    else tx.store.delete(key)
    await tx.done
    if (value === null) localStorage.removeItem(entry(key))
  }

  async clear() {
    const tx = (await this.#device()).transaction('keychain', 'readwrite', durable)
    tx.store.clear()
    await tx.done
    removeAll(entry(''))
  }

  #device() {
    const forget = () => {
      this.#opened = undefined
    }
    // Where it is forbidden, some browsers throw at once.
    this.#opened ??= (async () =>
      openDB<DeviceSchema>('vyr_device', 1, {
        upgrade(db) {
          db.createObjectStore('keychain')
          db.createObjectStore('keys')
        },
        terminated: forget,
      }))()
    this.#opened.catch(forget)
    return this.#opened
  }

  #secret() {
    this.#key ??= this.#readOrMakeKey()
    this.#key.catch(() => {
      this.#key = undefined
    })
    return this.#key
  }

  async #readOrMakeKey() {
    const db = await this.#device()
    const stored = await db.get('keys', 'keychain')
    if (stored) return stored
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    // Another window may have been quicker: the first key stays.
    const tx = db.transaction('keys', 'readwrite', durable)
    const first = await tx.store.get('keychain')
    if (!first) tx.store.put(made, 'keychain')
    await tx.done
    return first ?? made
  }
}

export const browserKeychain = new BrowserKeychain()
