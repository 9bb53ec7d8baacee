import { beforeEach, expect, test } from 'vitest'
import { AnalyticsService } from '../analytics'
import type { Entries } from '../device/phone'
import { KeychainException, KeychainService, PreferencesService, preferencesIn } from '../device/storage'
import { services } from '../services'
import { DatabaseService } from './database'
import { openDatabase } from './openDatabase'

const entries = (): Entries => {
  const texts = new Map<string, string | null>()
  return {
    get: async (key) => texts.get(key) ?? null,
    set: async (key, value) => void texts.set(key, value),
    clear: async () => texts.clear(),
  }
}

let keychain: Entries
let preferences: PreferencesService
let events: string[]

beforeEach(() => {
  keychain = entries()
  preferences = preferencesIn(entries())
  events = []
  services.lazy(KeychainService, () => keychain)
  services.lazy(PreferencesService, () => preferences)
  const analytics = { logEvent: async (name: string) => void events.push(name), logError: async () => {} }
  services.lazy(AnalyticsService, () => analytics as unknown as AnalyticsService)
  services.lazy(DatabaseService, () => ({ init: async (key) => void (await key) }) as DatabaseService)
})

test('the first start makes a key, and later ones keep it', async () => {
  await openDatabase()
  const key = await keychain.get('DatabaseEncryptionKey')
  expect(key).toMatch(/^[\w!#$%&*+=?@-]{40}$/)
  await openDatabase()
  expect(await keychain.get('DatabaseEncryptionKey')).toBe(key)
  expect(await preferences.get('vyr_instance_version')).toBe(1)
})

test('a keychain that can’t be read is reported, and no new key locks out what is stored', async () => {
  await keychain.set('DatabaseEncryptionKey', 'the old key')
  const { get } = keychain
  keychain.get = () => Promise.reject(new KeychainException('Busy'))
  await expect(openDatabase()).rejects.toThrow(KeychainException)
  expect(events).toEqual(['database_encryption_key_read_failure'])
  expect(await get('DatabaseEncryptionKey')).toBe('the old key')
})

test('what a newer app has stored stays closed', async () => {
  await preferences.set('vyr_instance_version', 2)
  await expect(openDatabase()).rejects.toThrow('Database migration from version 2 to 1 is not supported!')
})
