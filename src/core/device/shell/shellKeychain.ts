import { KeychainAccess, SecureStorage } from '@aparajita/capacitor-secure-storage'
import type { Entries } from '../phone'

export const shellKeychain: Entries = {
  get: (key) => SecureStorage.getItem(key),
  async set(key, value) {
    if (value === null) return SecureStorage.removeItem(key)
    // Readable while the phone is locked, as a push message needs it; never on another phone.
    await SecureStorage.setDefaultKeychainAccess(KeychainAccess.afterFirstUnlockThisDeviceOnly)
    await SecureStorage.setItem(key, value)
  },
  clear: () => SecureStorage.clear(),
}
