import { openDB } from 'idb'
import { expect, test } from 'vitest'
import { BrowserKeychain, browserPreferences } from './browserStorage'

test.each([
  ['preferences', () => browserPreferences],
  ['keychain', () => new BrowserKeychain()],
])('%s: a value is there for the next start until it is removed', async (_, make) => {
  await make().set('Locale', 'de')
  expect(await make().get('Locale')).toBe('de')
  await make().set('Locale', null)
  expect(await make().get('Locale')).toBeNull()
  await make().set('Locale', 'de')
  await make().clear()
  expect(await make().get('Locale')).toBeNull()
})

test.each([null, 'no'])(
  'a choice that was changed to %s stays so when a kill brings back the old copy',
  async (choice) => {
    await browserPreferences.set('TrackingAnalytics', 'yes')
    const written = { ...localStorage }
    await browserPreferences.set('TrackingAnalytics', choice)
    Object.assign(localStorage, written)
    expect(await browserPreferences.get('TrackingAnalytics')).toBe(choice)
  },
)

test('a secret lies encrypted, under a key that cannot be read out', async () => {
  await new BrowserKeychain().set('AuthorizationToken', 'very secret')
  const db = await openDB('vyr_device')
  const { data } = await db.get('keychain', 'AuthorizationToken')
  expect(new TextDecoder().decode(data)).not.toContain('secret')
  const key: CryptoKey = await db.get('keys', 'keychain')
  await expect(crypto.subtle.exportKey('raw', key)).rejects.toThrow()
  db.close()
})
