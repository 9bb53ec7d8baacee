import { of } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel, modelMark } from '../../core/database/freshness'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { Offer } from '../offers/offer'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { Stamp } from '../stamps/stamp'
import { PendingRefueling } from './pendingRefueling'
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

test('what has been fuelled while the member looks at home has its stamp and its offer at the next look', async () => {
  const marks = [Stamp, Offer].map((model) => new DatabaseUpdateDatabaseModel({ modelMark: modelMark(model) }))
  const stale: string[] = []
  const tx = {
    all: () => new Map(marks.entries()),
    put: (_: unknown, put: typeof marks) => void stale.push(...put.map((mark) => mark.modelMark)),
  }
  services.lazy<unknown>(DatabaseService, () => ({
    write: async (_: unknown, act: (on: object) => unknown) => act(tx),
  }))
  services.lazy<unknown>(PointsRefreshService, () => ({ refreshAfterOperation: () => undefined }))
  const repository = new RefuelingRepository()
  vi.spyOn(repository, 'watchPendingRefueling').mockReturnValue(
    of(new PendingRefueling({ transactionId: 3, type: 'PREPAYMENT', status: 'AUTHORIZED' })),
  )
  vi.spyOn(repository, 'currentPending').mockResolvedValue(null)
  const following = repository.followPendingRefueling(of(true)).subscribe()
  await expect.poll(() => stale).toEqual(['VyrStampDatabaseModel-', 'VyrOfferDatabaseModel-'])
  following.unsubscribe()
})
