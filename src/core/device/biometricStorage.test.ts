import { expect, test, vi } from 'vitest'
import { BiometricAuthException, BiometricStorage } from './biometricStorage'

const invoke = vi.fn()
const storage = new BiometricStorage({ invoke })
const prompt = { title: 'Anmelden', negativeButton: 'Abbrechen' }

test.each([
  ['AuthError:UserCanceled', 'userCanceled'],
  ['AuthError:Canceled', 'canceled'],
  ['AuthError:KeyPermanentlyInvalidated', 'unknown'],
])('%s from the phone is %s', async (code, meant) => {
  invoke.mockRejectedValueOnce(Object.assign(new Error(''), { code }))
  const failure = await storage.read(prompt).catch((error) => error)
  expect(failure).toBeInstanceOf(BiometricAuthException)
  expect(failure).toMatchObject({ code: meant, message: 'Unknown error' })
})

test('an answer that nobody knows is no permission', async () => {
  invoke.mockResolvedValueOnce('ErrorUnknown')
  expect(await storage.canAuthenticate()).toBe('unsupported')
  invoke.mockResolvedValueOnce('toString')
  await expect(storage.canAuthenticate()).rejects.toThrow('Invalid response from native platform. {toString}')
})
