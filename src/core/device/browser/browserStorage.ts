import { type DBSchema, type IDBPDatabase, wrap } from 'idb'
import { type Sealed, seal } from '../../sealed'
import type { Entries } from '../phone'
import { inShell } from '../shell/inShell'
import { type DeviceDatabase, openDevice, readDevice } from './deviceDatabase'
import { type KeychainEntries, openEntry, readKeychain } from './keychainEntries'

interface DeviceSchema extends DBSchema {
  keychain: { key: string; value: Sealed }
  keys: { key: string; value: CryptoKey }
  preferences: { key: string; value: string }
}

// Strict: an app that is killed right after a write finds the value at the next start.
const durable = { durability: 'strict' } as const

const wrapped = (db: IDBDatabase) => wrap(db) as IDBPDatabase<DeviceSchema>
const device = async () => wrapped(await openDevice().opened)

let read: Promise<Map<string, string>> | undefined
/** The connection that they have been read from: the next one may find others. */
let readFrom: DeviceDatabase | undefined

/** All at once: nearly every step of the start asks for one. */
function preferences() {
  const connection = openDevice()
  if (readFrom !== connection) read = undefined
  readFrom = connection
  read ??= readDevice(async (db) => {
    const { store } = wrapped(db).transaction('preferences')
    const [keys, values] = await Promise.all([store.getAllKeys(), store.getAll()])
    return new Map(keys.map((key, at) => [key, values[at]!]))
  }, new Map<string, string>())
  read.catch(() => {
    read = undefined
  })
  return read
}

const prefix = 'preferences.'
/** Kept in place of a value: without it, an old copy would come back. */
const removed = ''

// They are read while the app still is. A shell has stores of its own.
if (!inShell) preferences().catch(() => undefined)
// Another window has changed one, or all.
globalThis.addEventListener?.('storage', ({ key, newValue }) => {
  if (!key) read = undefined
  else if (key.startsWith(prefix)) read?.then((known) => known.set(key.slice(prefix.length), newValue ?? removed))
})

async function write(key: string, value: string | undefined) {
  const known = await read?.catch(() => undefined)
  if (value === undefined) known?.delete(key)
  else known?.set(key, value)
  const tx = (await device()).transaction('preferences', 'readwrite', durable)
  await Promise.all([value === undefined ? tx.store.delete(key) : tx.store.put(value, key), tx.done])
}

/**
 * The database decides: the browser writes localStorage late, and after a kill it has the value before the last one. That
 * copy serves while the disk is full.
 */
export const browserPreferences: Entries = {
  async get(key) {
    const stored = (await preferences()).get(key)
    return stored === undefined ? localStorage.getItem(prefix + key) : stored || null
  },
  async set(key, value) {
    if (value === null) localStorage.removeItem(prefix + key)
    else localStorage.setItem(prefix + key, value)
    try {
      await write(key, value ?? removed)
    } catch (error) {
      if (!(error instanceof DOMException && error.name === 'QuotaExceededError')) throw error
      // What it had is old now.
      await write(key, undefined).catch(() => undefined)
    }
  },
  async clear() {
    for (const key of Object.keys(localStorage)) if (key.startsWith(prefix)) localStorage.removeItem(key)
    await (await device()).clear('preferences')
    read = undefined
  },
}

const nothingKept: KeychainEntries = { entries: new Map() }

/** The values are encrypted with a key that the browser uses for us but never shows. */
export class BrowserKeychain implements Entries {
  #key: Promise<CryptoKey> | undefined
  #reading: Promise<KeychainEntries> | undefined

  async get(key: string) {
    // The first start doesn't wait until the disk has one entry, to learn that there is no other.
    if (openDevice().hasNoSecrets) return null
    if (!this.#reading) {
      this.#reading = readDevice(readKeychain, nothingKept)
      // Only what is asked for in one breath is read together: later another window may have changed it.
      queueMicrotask(() => {
        this.#reading = undefined
      })
    }
    return openEntry(await this.#reading, key)
  }

  async set(key: string, value: string | null) {
    const sealed = value === null ? null : await seal(await this.#secret(), new TextEncoder().encode(value))
    const tx = (await device()).transaction('keychain', 'readwrite', durable)
    if (sealed) tx.store.put(sealed, key)
    else tx.store.delete(key)
    await tx.done
    openDevice().hasNoSecrets = false
  }

  async clear() {
    const tx = (await device()).transaction('keychain', 'readwrite', durable)
    tx.store.clear()
    await tx.done
  }

  #secret() {
    this.#key ??= this.#readOrMakeKey()
    this.#key.catch(() => {
      this.#key = undefined
    })
    return this.#key
  }

  async #readOrMakeKey() {
    const db = await device()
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
