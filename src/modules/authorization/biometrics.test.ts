import { beforeEach, expect, test, vi } from 'vitest'
import { BiometricAuthException, BiometricStorage } from '../../core/device/biometricStorage'
import { Phone, UnlockException } from '../../core/device/phone'
import { KeychainService } from '../../core/device/storage'
import { services } from '../../core/services'
import { BiometricsService } from './biometrics'
import { LocalAuthorizationService } from './localAuthorization'

const keychain = new Map<string, string>()
const storage = {
  content: null as string | null,
  canAuthenticate: async () => 'success',
  init: async () => {},
  read: vi.fn(async () => storage.content),
  write: vi.fn(async (content: string) => {
    storage.content = content
  }),
  delete: vi.fn(async () => {
    storage.content = null
  }),
}
const unlock = vi.fn(async (_: string) => true)
services.lazy(BiometricStorage, () => storage as unknown as BiometricStorage)
services.lazy(
  Phone,
  () => ({ locks: async () => ({ biometrics: ['face'], secured: true }), unlock }) as unknown as Phone,
)
services.lazy(KeychainService, () => ({
  get: async (key) => keychain.get(key) ?? null,
  set: async (key, value) => void (value === null ? keychain.delete(key) : keychain.set(key, value)),
  clear: async () => keychain.clear(),
}))

const erika = { login: 'erika@example.com', password: 'secret' }
let biometrics: BiometricsService
beforeEach(() => {
  keychain.clear()
  storage.content = null
  biometrics = new BiometricsService()
})

test('what a member has saved opens his account again, until another log-in clears it', async () => {
  await biometrics.save(erika)
  expect(await biometrics.status()).toMatchObject({ available: true, enabled: true, credentialsSaved: true })
  expect(await biometrics.read()).toEqual(erika)
  await biometrics.clear()
  expect(await biometrics.read()).toBeNull()
  expect(await biometrics.status()).toMatchObject({ enabled: false, credentialsSaved: false })
})

test('a phone that can not say whether it knows its owner has no biometrics', async () => {
  const check = vi.spyOn(storage, 'canAuthenticate').mockRejectedValue(new Error('busy'))
  expect(await biometrics.status()).toMatchObject({ available: false })
  check.mockRestore()
})

test('what can not be deleted is no longer offered', async () => {
  await biometrics.save(erika)
  storage.delete.mockRejectedValueOnce(new Error('busy'))
  await biometrics.clear()
  expect(await biometrics.status()).toMatchObject({ enabled: false, credentialsSaved: false })
})

test.each([
  ['says no', new BiometricAuthException('userCanceled')],
  ['takes too long', new BiometricAuthException('timeout')],
])('when the next member %s at the prompt, what the one before him saved opens nothing', async (_, error) => {
  await biometrics.save(erika)
  storage.write.mockRejectedValueOnce(error)
  await biometrics.save({ login: 'max@example.com', password: 'other' })
  expect(await biometrics.status()).toMatchObject({ enabled: false, credentialsSaved: false })
})

test('a member who says no to saving has nothing saved, and nobody else switches for him', async () => {
  storage.write.mockRejectedValueOnce(new BiometricAuthException('userCanceled'))
  await biometrics.save(erika)
  expect((await biometrics.status()).credentialsSaved).toBe(false)

  await biometrics.save(erika)
  storage.read.mockRejectedValueOnce(new BiometricAuthException('userCanceled'))
  await biometrics.setUseBiometrics(false)
  expect((await biometrics.status()).enabled).toBe(true)
  await biometrics.setUseBiometrics(false)
  expect(await biometrics.status()).toMatchObject({ enabled: false, credentialsSaved: true })
})

test('a confirmation is asked for only when the member wants it, and a phone without a lock keeps nobody out', async () => {
  const local = new LocalAuthorizationService()
  expect(await local.confirm()).toBe(true)
  expect(unlock).not.toHaveBeenCalled()

  await local.setEnabled(true)
  unlock.mockResolvedValueOnce(false)
  expect(await local.confirm()).toBe(false)
  unlock.mockResolvedValueOnce(false)
  await local.setEnabled(false)
  expect(await local.isEnabled()).toBe(true)
  unlock.mockRejectedValueOnce(new UnlockException('notConfigured'))
  expect(await local.confirm()).toBe(true)
  unlock.mockRejectedValueOnce(new UnlockException('locked'))
  await expect(local.confirm()).rejects.toThrow('gesperrt')
})
