import { expect, test } from 'vitest'
import { repetitionOf } from '../../core/changes/spend'
import { DatabaseService } from '../../core/database/database'
import { PreferencesService } from '../../core/device/storage'
import { BadResponseException } from '../../core/errors'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { PointsOperationsRepository } from './pointsOperationsRepository'
import { PointsRefreshService } from './pointsRefreshService'
import { PointsRepository } from './pointsRepository'

const refusal = new BadResponseException('Not enough points', { details: { status: 400 } })

test.each([
  ['booked', 100, { points: 100 }, { points: 100 }, undefined],
  ['booked twice', 200, { points: 100 }, { points: 100 }, 'um 200 Punkte gesunken'],
  ['booked, and refused at the browser’s second try', 100, refusal, { points: 100 }, undefined],
  ['refused', 0, refusal, refusal, undefined],
  ['refused, while another phone has spent something', 300, refusal, refusal, undefined],
])('what is %s the member reads as it is', async (_, taken, answer, outcome, told) => {
  let balance = 350
  const request = async () => {
    balance -= taken
    if (answer === refusal) throw refusal
    return { data: answer }
  }
  services.lazy<unknown>(ApiClient, () => ({ request }))
  services.lazy<unknown>(DatabaseService, () => ({ write: async () => {} }))
  services.lazy<unknown>(PreferencesService, () => ({ get: async () => null, set: async () => {} }))
  services.lazy<unknown>(PointsRepository, () => ({ currentTotal: async () => balance }))
  services.lazy<unknown>(PointsRefreshService, () => ({ refreshAfterOperation: async () => {} }))
  const operations = new PointsOperationsRepository('platform')
  const result = await operations.submitOperation('T', { packages: [] }, 100).catch((error: unknown) => error as object)
  expect(result).toMatchObject(outcome)
  expect((await repetitionOf(result))?.message).toEqual(told && expect.stringContaining(told))
})
