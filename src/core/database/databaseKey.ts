import { KeychainService } from '../device/storage'
import { services } from '../services'

const entry = 'DatabaseEncryptionKey'
const alphabet = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789!#$%&*+-=?@_'

/** The key that the keychain holds; on the first start a new one. */
export const databaseKey = async () => (await services.get(KeychainService).get(entry)) || newDatabaseKey()

export async function newDatabaseKey() {
  const key = generateDatabaseKey()
  await services.get(KeychainService).set(entry, key)
  return key
}

/** 40 characters, all equally likely. */
export function generateDatabaseKey() {
  let key = ''
  while (key.length < 40) {
    // The bytes beyond the last whole round of the alphabet would favour its first letters.
    const even = crypto.getRandomValues(new Uint8Array(64)).filter((byte) => byte < 3 * alphabet.length)
    for (const byte of even) key += alphabet[byte % alphabet.length]
  }
  return key.slice(0, 40)
}
