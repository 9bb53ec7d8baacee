import { expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { RefuelingRepository } from './refuelingRepository'
import { RefuelingSettings } from './refuelingSettings'

test.each([
  [
    { enabled: true, value: '15000' },
    { enabled: true, value: '15000' },
  ],
  [15000, { enabled: null, value: null }],
])('the programme’s answer %j about the amount to reserve', async (data, expected) => {
  const saved: unknown[] = []
  services.lazy(ApiClient, () => ({ request: async () => ({ data }) }) as unknown as ApiClient)
  const put = (model: unknown, items: unknown[]) => void (model === RefuelingSettings && saved.push(...items))
  const write = async (_: unknown, action: (tx: object) => unknown) => action({ put })
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
  await new RefuelingRepository().refreshSettings()
  expect(saved).toMatchObject([expected])
})
