import { type DBSchema, type IDBPDatabase, openDB } from 'idb'
import type { Entries } from './phone'

interface Sealed {
  nonce: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}
interface DeviceSchema extends DBSchema {
  preferences: { key: string; value: string }
  keychain: { key: string; value: Sealed }
  keys: { key: string; value: CryptoKey }
}

let opened: Promise<IDBPDatabase<DeviceSchema>> | undefined
const device = () => {
  opened ??= openDB<DeviceSchema>('vyr_device', 1, {
    upgrade(db) {
      db.createObjectStore('preferences')
      db.createObjectStore('keychain')
      db.createObjectStore('keys')
    },
    terminated: forget,
  })
  opened.catch(forget)
  return opened
}
function forget() {
  opened = undefined
}

// Strict: an app that is killed right after a write finds the value at the next start.
const durable = { durability: 'strict' } as const

export class BrowserPreferences implements Entries {
  async get(key: string) {
    return (await (await device()).get('preferences', key)) ?? null
  }

  async set(key: string, value: string | null) {
    const tx = (await device()).transaction('preferences', 'readwrite', durable)
    if (value === null) tx.store.delete(key)
    else tx.store.put(value, key)
    await tx.done
  }

  async clear() {
    const tx = (await device()).transaction('preferences', 'readwrite', durable)
    tx.store.clear()
    await tx.done
  }
}

/** The values are encrypted with a key that the browser uses for us but never shows. */
export class BrowserKeychain implements Entries {
  #key: Promise<CryptoKey> | undefined

  async get(key: string) {
    const tx = (await device()).transaction(['keychain', 'keys'])
    const [sealed, secret] = await Promise.all([
      tx.objectStore('keychain').get(key),
      tx.objectStore('keys').get('keychain'),
    ])
    if (!sealed || !secret) return null
    const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.nonce }, secret, sealed.data)
    return new TextDecoder().decode(plain)
  }

  async set(key: string, value: string | null) {
    const sealed = value === null ? null : await this.#seal(value)
    const tx = (await device()).transaction('keychain', 'readwrite', durable)
    if (sealed) tx.store.put(sealed, key)
    else tx.store.delete(key)
    await tx.done
  }

  async clear() {
    const tx = (await device()).transaction('keychain', 'readwrite', durable)
    tx.store.clear()
    await tx.done
  }

  async #seal(value: string): Promise<Sealed> {
    const nonce = crypto.getRandomValues(new Uint8Array(12))
    const data = new TextEncoder().encode(value)
    return { nonce, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv: nonce }, await this.#secret(), data) }
  }

  #secret() {
    this.#key ??= readOrMakeKey()
    this.#key.catch(() => {
      this.#key = undefined
    })
    return this.#key
  }
}

async function readOrMakeKey() {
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
