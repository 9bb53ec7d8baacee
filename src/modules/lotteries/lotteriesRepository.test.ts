import { beforeEach, expect, test, vi } from 'vitest'
import { repetitionOf } from '../../core/changes/spend'
import { DatabaseService } from '../../core/database/database'
import { type ModelClass, recordId } from '../../core/database/model'
import { PreferencesService } from '../../core/device/storage'
import { BadResponseException, NoConnectionException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { CouponRepository } from '../coupons/couponRepository'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { PointsRepository } from '../points/pointsRepository'
import { LotteriesRepository } from './lotteriesRepository'
import { Lottery } from './lottery'
import { LotteryRegistrationResult } from './registrationResult'

let answers: Record<string, unknown>
let saved: Map<string, object>
const request = vi.fn(async (call: Call) => {
  const answer = answers[call.path]
  if (answer instanceof Error) throw answer
  return { data: answer instanceof Function ? answer(call) : answer }
})
const game = '/me/lotteries/WHEEL/register-gamification'
const won = { winner: true, wonPrize: { name: '500', type: 'P' } }
const plays = () => request.mock.calls.filter(([{ path }]) => path.endsWith('/register-gamification')).length

const refusal = new BadResponseException('Not enough points', { details: { status: 400 } })

beforeEach(() => {
  answers = { [game]: won }
  saved = new Map()
  request.mockClear()
  const put = (model: ModelClass, items: object[]) => {
    if (model === Lottery || model === LotteryRegistrationResult)
      for (const item of items) saved.set(`${model.modelName} ${recordId(model, item)}`, item)
  }
  const remove = (model: ModelClass, ids: number[]) => {
    for (const id of ids) saved.delete(`${model.modelName} ${id}`)
  }
  const database = {
    write: async (_: unknown, action: (tx: object) => unknown) => action({ put, merge: put, remove }),
    getById: async (model: ModelClass, id: number) => saved.get(`${model.modelName} ${id}`) ?? null,
  }
  services.lazy(DatabaseService, () => database as unknown as DatabaseService)
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  services.lazy(PointsRepository, () => new PointsRepository())
  services.lazy(PointsRefreshService, () => ({ refreshAfterOperation: async () => {} }))
  services.lazy(CouponRepository, () => ({ rereadCoupons: async () => {} }) as unknown as CouponRepository)
})

test('a game is played once until the member has seen its result, even if the app has ended meanwhile', async () => {
  const lotteries = new LotteriesRepository('gateway')
  const [result, again] = await Promise.all([lotteries.play('WHEEL'), lotteries.play('WHEEL')])
  expect(again).toBe(result)
  expect(await new LotteriesRepository('gateway').play('WHEEL')).toMatchObject({
    winner: true,
    wonPrize: { name: '500' },
  })
  expect(plays()).toBe(1)

  await lotteries.markResultSeen('WHEEL')
  answers[game] = { winner: false }
  expect(await lotteries.play('WHEEL')).toMatchObject({ winner: false, wonPrize: null })
  expect(plays()).toBe(2)
})

test.each([
  ['a failed call', new NoConnectionException('No connection')],
  ['an answer without a result', undefined],
])('%s is no result, and the next game begins anew', async (_, answer) => {
  const lotteries = new LotteriesRepository('gateway')
  answers[game] = answer
  await expect(lotteries.play('WHEEL')).rejects.toThrow()
  answers[game] = won
  expect(await lotteries.play('WHEEL')).toMatchObject({ winner: true })
})

test('after a lost answer the member is told to look before he plays again; a refusal says why', async () => {
  const lotteries = new LotteriesRepository('gateway')
  answers[game] = new NoConnectionException('No connection')
  await expect(lotteries.play('WHEEL')).rejects.toThrow('bevor Sie erneut spielen')
  answers[game] = refusal
  await expect(lotteries.play('WHEEL')).rejects.toBe(refusal)
})

test('a coupon whose answer was lost is sent again, whatever has counted since', async () => {
  vi.useFakeTimers()
  const kept = new Map<string, unknown>()
  const preferences = {
    get: async (key: string) => kept.get(key) ?? null,
    set: async (...note: [string, unknown]) => kept.set(...note),
  }
  services.lazy<unknown>(PreferencesService, () => preferences)
  const draw = { code: 'DRAW', boughtLots: 3 }
  const counts = () => {
    draw.boughtLots++
    return {}
  }
  const lost = new NoConnectionException('')
  const lotteries = new LotteriesRepository('gateway')
  const told: unknown[] = []
  for (const [coupon, answer, seconds] of [
    ['A', lost, 70],
    ['B', counts, 1],
    ['A', lost, 70],
    ['A', counts, 1],
  ] as const) {
    Object.assign(answers, { '/me/lotteries/DRAW': draw, '/me/lotteries/DRAW/register': answer })
    lotteries.register('DRAW', coupon).then(
      () => told.push(`${coupon} counts`),
      () => told.push(`${coupon} may count`),
    )
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    // The app may have ended right after it was sent: nobody looks for a minute then before it goes out again.
    const note = kept.get('UnansweredSpending') as string | null
    kept.set('UnansweredSpending', note?.replace(/"sent":\d+/, `"sent":${Date.now()}`))
  }
  vi.useRealTimers()
  expect(told).toEqual(['A may count', 'B counts', 'A may count', 'A counts'])
})

const paid = 'Ihr Spiel wurde 2-mal gezählt und bezahlt.'
test.each([
  ['once', won, 1, 1, won, undefined],
  ['twice, and won both times', won, 2, 2, won, `${paid} Sie haben extra 2x 500`],
  ['twice, and lost what he saw', { winner: false }, 2, 1, { winner: false }, `${paid} Sie haben extra 500`],
  ['once, and has no points for the browser’s second try', refusal, 1, 1, won, undefined],
])('who has played %s learns what came of it', async (_, answer, lots, prizes, result, told) => {
  const lottery = { code: 'WHEEL', pointsPaymentLottery: true, boughtLots: 3, wonPrizes: [won.wonPrize] as object[] }
  answers['/me/lotteries/WHEEL'] = lottery
  answers[game] = () => {
    lottery.boughtLots += lots
    lottery.wonPrizes = [{ ...won.wonPrize, wonCount: 1 + prizes }]
    if (answer === refusal) throw refusal
    return answer
  }
  const played = await new LotteriesRepository('gateway').play('WHEEL')
  expect(played).toMatchObject(result)
  expect((await repetitionOf(played))?.message).toEqual(told && expect.stringContaining(told))
})

test('the platform tells entries and prizes apart from the lottery: together they are one, with each prize once', async () => {
  const entry = { lotteryCode: 'WHEEL', boughtLots: 1, winner: true, participateDate: '2026-12-03T10:00:00.000Z' }
  Object.assign(answers, {
    '/me/lotteries/WHEEL': { code: 'WHEEL' },
    '/me/lotteries': [{ code: 'WHEEL' }, { code: 'OTHER', drawingDate: '2027-01-03T10:00:00.000Z' }],
    '/me/lotteries/participants': [
      { ...entry, winnerId: 1 },
      { ...entry, winnerId: '2' },
      { ...entry, winner: false, boughtLots: undefined },
      { ...entry, winnerId: null },
    ],
    '/me/won-lotteries/1': { prize: { id: 71, name: 'Becher' } },
    '/me/won-lotteries/2': { prize: { id: '71', name: 'Becher', wonCount: 1 } },
  })
  const lotteries = new LotteriesRepository()
  const one = { code: 'WHEEL', participating: true, won: true, boughtLots: 3, wonDate: new Date(entry.participateDate) }
  await lotteries.refreshLottery('WHEEL')
  expect([...saved.values()]).toMatchObject([{ ...one, wonPrizes: [{ name: 'Becher', wonCount: 2 }] }])
  await lotteries.refreshLotteries()
  expect([...saved.values()]).toMatchObject([
    one,
    { code: 'OTHER', participating: false, won: false, drawingDate: new Date('2027-01-03T10:00:00.000Z') },
  ])
})
