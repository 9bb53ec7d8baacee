import { type Sealed, unseal } from '../../sealed'

/** What the browser's keychain holds, and the key to it. */
export interface KeychainEntries {
  entries: ReadonlyMap<string, Sealed>
  secret?: CryptoKey
}

/** All in one go, and without a library: the page's first script has to be small. */
export const readKeychain = (database: IDBDatabase) =>
  new Promise<KeychainEntries>((resolve, reject) => {
    const tx = database.transaction(['keychain', 'keys'])
    const store = tx.objectStore('keychain')
    const names = store.getAllKeys()
    const values = store.getAll()
    const secret = tx.objectStore('keys').get('keychain')
    secret.onsuccess = () => {
      const entries = new Map(names.result.map((name, at) => [String(name), values.result[at] as Sealed]))
      resolve({ entries, secret: secret.result })
    }
    tx.onabort = () => reject(tx.error)
  })

export async function openEntry({ entries, secret }: KeychainEntries, name: string) {
  const sealed = entries.get(name)
  return sealed && secret ? new TextDecoder().decode(await unseal(secret, sealed)) : null
}
