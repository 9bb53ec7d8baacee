import { expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { RefuelingRepository } from './refuelingRepository'

/** What the phone keeps of an answer. */
async function keptOf(data: unknown, refresh: (repository: RefuelingRepository) => Promise<void>) {
  const kept: unknown[] = []
  services.lazy(ApiClient, () => ({ request: async () => ({ data }) }) as unknown as ApiClient)
  const put = (model: unknown, items: unknown[]) => void (model !== DatabaseUpdateDatabaseModel && kept.push(...items))
  const write = async (_: unknown, action: (tx: object) => unknown) => action({ put, remove: () => undefined })
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
  await refresh(new RefuelingRepository())
  return kept
}

test.each([
  [
    { enabled: true, value: '15000' },
    { enabled: true, value: '15000' },
  ],
  [15000, { enabled: null, value: null }],
])('the programme’s answer %j about the amount to reserve', async (data, expected) => {
  expect(await keptOf(data, (repository) => repository.refreshSettings())).toMatchObject([expected])
})

const unpaid = { mobileTransactionId: 1, type: 'INDOOR', mobileTransactionStatus: 'INITIAL' }
const left = { mobileTransactionId: 2, type: 'PREPAYMENT', mobileTransactionStatus: 'UNCOMPLETED' }
const fuelling = { mobileTransactionId: 3, type: 'PREPAYMENT', mobileTransactionStatus: 'AUTHORIZED' }

test.each([
  ['the pump that runs, not what was scanned at a till', [unpaid, left, fuelling], [{ transactionId: 3 }]],
  ['what is still to be paid at the till', [left, unpaid], [{ transactionId: 1 }]],
  ['nothing, when a refuelling was never completed', [left], []],
])('of what is open counts %s', async (_, data, expected) => {
  expect(await keptOf(data, (repository) => repository.refreshPendingRefueling())).toMatchObject(expected)
})
