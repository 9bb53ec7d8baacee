import { beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import type { ModelClass } from '../../core/database/model'
import { PreferencesService } from '../../core/device/storage'
import { BadResponseException, NetworkTimeoutException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { OffersRepository } from '../offers/offersRepository'
import { PointsRepository } from '../points/pointsRepository'
import { Survey } from './survey'
import { SurveyAnswersState } from './surveyAnswersState'
import { SurveysRepository } from './surveysRepository'

const earlier = [
  { survey: { code: 'VISIT' }, fillingDate: '2026-10-12T17:05:00Z' },
  { survey: null, fillingDate: '2026-12-01T08:00:00Z' },
  { survey: { code: 'VISIT' }, fillingDate: '2026-09-01T08:00:00Z' },
]
const lost = new NetworkTimeoutException('No answer')
const refusal = new BadResponseException('An answer is missing', { details: { status: 400 } })
let filled: typeof earlier
let stored: Survey[]
/** What happens to the next calls that send answers, and to those that look whether they have arrived. */
let sending: ('lost' | 'never arrives' | 'refused')[]
let looking: ('fails' | 'works')[]

beforeEach(() => {
  ;[filled, stored, sending, looking] = [[...earlier], [], [], []]
  const request = async ({ path, method }: Call) => {
    if (path === '/me/surveys') return { data: [{ code: 'VISIT' }, { code: 'APP' }] }
    if (method !== 'POST') {
      if (looking.shift() === 'fails') throw lost
      return { data: filled }
    }
    const outcome = sending.shift()
    if (outcome === 'refused') throw refusal
    if (outcome !== 'never arrives')
      filled.push({ survey: { code: 'VISIT' }, fillingDate: `2026-12-31T10:0${filled.length}:00Z` })
    if (outcome) throw lost
    return {}
  }
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  const notes = new Map<string, unknown>()
  services.lazy<unknown>(PreferencesService, () => ({
    get: async (key: string) => notes.get(key) ?? null,
    set: async (key: string, note: unknown) => void notes.set(key, note),
  }))
  services.lazy(PointsRepository, () => ({ rereadBalance: async () => {} }) as unknown as PointsRepository)
  services.lazy(OffersRepository, () => ({ refreshOffers: async () => {} }) as unknown as OffersRepository)
  const keep = (model: ModelClass, items: Survey[]) => void (model === Survey && stored.push(...items))
  const tx = { put: keep, merge: keep, remove: () => {}, all: () => new Map() }
  const write = async (_: unknown, action: (changed: object) => unknown) => action(tx)
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
})

test('of several fillings the newest counts', async () => {
  await new SurveysRepository().refreshSurveys()
  expect(stored.map(({ code, fillingDate }) => [code, fillingDate?.toISOString()])).toEqual([
    ['VISIT', '2026-10-12T17:05:00.000Z'],
    ['APP', undefined],
  ])
})

test.each<[string, typeof sending, typeof looking, unknown[]]>([
  ['answers that arrive', [], [], ['sent']],
  ['answers that arrive, but nobody says so', ['lost'], [], ['sent']],
  ['answers of which nobody can tell at first', ['lost'], ['works', 'fails'], ['sent']],
  ['answers that never arrive at first', ['never arrives'], [], [lost, 'sent']],
  ['answers that are refused at first', ['refused'], [], [refusal, 'sent']],
])('%s are booked once', async (_, sent, looked, outcomes) => {
  ;[sending, looking] = [sent, looked]
  const survey = new Survey({ code: 'VISIT', fillingDate: new Date(earlier[0]!.fillingDate) })
  const answers = new SurveyAnswersState(survey, [])
  const surveys = new SurveysRepository()
  vi.useFakeTimers()
  for (const outcome of outcomes) {
    const submitted = surveys.submitSurvey(answers).then(
      () => 'sent',
      (error) => error,
    )
    await vi.advanceTimersByTimeAsync(70_000)
    expect(await submitted).toBe(outcome)
  }
  vi.useRealTimers()
  expect(filled).toHaveLength(earlier.length + 1)
})

test('nobody is thanked for answers that are refused, as he has filled the survey on another phone', async () => {
  filled.push({ survey: { code: 'VISIT' }, fillingDate: '2026-12-30T10:00:00Z' })
  sending = ['refused']
  const answers = new SurveyAnswersState(new Survey({ code: 'VISIT' }), [])
  await expect(new SurveysRepository().submitSurvey(answers)).rejects.toBe(refusal)
})

test.each([
  ['that can be filled again, the changed ones count', true, 'these', 2],
  ['that can’t, he learns that his first ones did', false, 'earlier', 1],
])('of answers that were lost and then changed, in a survey %s', async (_, repeatable, arrived, booked) => {
  sending = ['lost']
  looking = Array(30).fill('fails')
  const survey = new Survey({ code: 'VISIT', fillingDate: new Date(earlier[0]!.fillingDate), repeatable })
  const answered = (answerValue: string) =>
    new SurveyAnswersState(survey, [{ question: { questionId: 1 }, answers: [answerValue] } as never])
  const surveys = new SurveysRepository()
  vi.useFakeTimers()
  const first = surveys.submitSurvey(answered('3')).catch((error) => error)
  await vi.advanceTimersByTimeAsync(70_000)
  expect(await first).toBe(lost)
  looking = []
  expect(await surveys.submitSurvey(answered('9'))).toBe(arrived)
  vi.useRealTimers()
  expect(filled).toHaveLength(earlier.length + booked)
})
