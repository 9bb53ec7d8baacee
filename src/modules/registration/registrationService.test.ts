import { expect, test, vi } from 'vitest'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import type { RegistrationFormData } from './registrationFormData'
import { registration } from './registrationService'

test('a birthday is the same day wherever the back end stands', async () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  const request = vi.fn(async (_: { body: object }) => ({}))
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  const values = { birthDate: new Date(1994, 8, 2) } as RegistrationFormData['values']
  await registration.register({ values, validators: {}, steps: [], quick: true })
  expect(request.mock.calls[0]![0].body).toMatchObject({ birthDate: '1994-09-02T00:00:00.000Z' })
  vi.unstubAllEnvs()
})
