import { expect, test, vi } from 'vitest'
import { KeychainService } from '../../core/device/storage'
import { services } from '../../core/services'
import { forgetBiometrics } from './forgetBiometrics'

vi.mock('./biometrics', () => {
  throw new Error('No network')
})

test('without the code that deletes it, a log-in behind the member’s finger is offered no more, and still to be deleted', async () => {
  const kept = new Map([
    ['VyrCredentialsSaved', '1'],
    ['VyrCredentialsUseBiometrics', '1'],
  ])
  services.lazy<unknown>(KeychainService, () => ({
    get: async (key: string) => kept.get(key) ?? null,
    set: async (key: string, _: null) => void kept.delete(key),
  }))
  expect(await forgetBiometrics()).toBe(false)
  expect([...kept.keys()]).toEqual(['VyrCredentialsSaved'])
})
