import { expect, test } from 'vitest'
import type { Entries } from './phone'
import { KeychainException, keychainIn, preferencesIn } from './storage'

/** A store that fails so many times before it works. */
function store(failures: number) {
  const texts = new Map<string, string | null>()
  const answer = async <T>(value: () => T) => {
    if (failures-- > 0) throw new Error('Busy')
    return value()
  }
  const entries: Entries = {
    get: (key) => answer(() => texts.get(key) ?? null),
    set: (key, value) => answer(() => void texts.set(key, value)),
    clear: () => answer(() => texts.clear()),
  }
  return entries
}

test('a preference keeps its type, over a store that is busy twice', async () => {
  const preferences = preferencesIn(store(2))
  await preferences.set('sessionTrackingTimerCreationDate', 1)
  await preferences.set('TrackingCrashes', false)
  expect(await preferences.get('sessionTrackingTimerCreationDate')).toBe(1)
  expect(await preferences.get('TrackingCrashes')).toBe(false)
  expect(await preferences.get('Locale')).toBeNull()
})

test('a keychain that stays out of reach is an error, not an empty keychain', async () => {
  const failed = keychainIn(store(3)).get('AuthorizationToken')
  await expect(failed).rejects.toThrow(KeychainException)
  await expect(failed.catch(String)).resolves.toBe('KeychainError: Error: Busy')
})
