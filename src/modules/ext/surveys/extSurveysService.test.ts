import { of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { PreferencesService } from '../../../core/device/storage'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { extSatisfactionSurvey } from '../../surveys/routes'
import { Survey } from '../../surveys/survey'
import { SurveysRepository } from '../../surveys/surveysRepository'
import { ExtSurveysService } from './extSurveysService'

const day = 24 * 60 * 60 * 1000
let dates: Record<string, number>
let surveys: Survey[]
let pages: object[]
let views: object[]
const showSheet = vi.fn()

beforeEach(() => {
  ;[dates, surveys, pages, views] = [{}, [new Survey({ code: 'VISIT' })], [{}], [{}]]
  showSheet.mockClear()
  services.lazy(PreferencesService, () => ({ get: async (key: string) => dates[key] ?? null }) as PreferencesService)
  const pauses: Record<string, number> = { SATISFACTION_SURVEY_FILLED_COOL_OF_DAYS: 90 }
  const get = async (name: string) => pauses[name] ?? 30
  services.lazy(ParametersService, () => ({ get }) as unknown as ParametersService)
  const watchRepeatable = () => of(surveys)
  services.lazy(SurveysRepository, () => ({ watchRepeatable }) as unknown as SurveysRepository)
  services.lazy(
    NavigationService,
    () => ({ layers: () => pages, showSheet, prepare: async () => views }) as unknown as NavigationService,
  )
})

test.each<[string, { filled?: number; later?: number }, boolean]>([
  ['never asked', {}, true],
  ['who answered 90 days ago', { filled: 90 }, true],
  ['who answered just under 90 days ago', { filled: 89.9 }, false],
  ['who said “later” 30 days ago', { later: 30 }, true],
  ['who said “later” yesterday', { later: 1 }, false],
  ['who answered yesterday, long after a “later”', { filled: 1, later: 100 }, true],
  ['whose phone’s clock was ahead', { filled: -400 }, false],
])('a member %s is asked how his visit was: %s', async (_, { filled, later }, asked) => {
  if (filled !== undefined) dates.SatisfactionSurveyFilledDate = Date.now() - filled * day
  if (later !== undefined) dates.SatisfactionSurveyOmittedDate = Date.now() - later * day
  await new ExtSurveysService().suggestSatisfactionSurvey('1001')
  const question = [extSatisfactionSurvey, { surveyCode: 'VISIT', locationCode: '1001' }]
  expect(showSheet.mock.calls).toEqual(asked ? [question] : [])
})

test.each([
  ['there is no survey for it', () => (surveys = [])],
  ['the question can’t be fetched', () => (views = [])],
  ['the member has left the page meanwhile', () => setTimeout(() => (pages = [{}]))],
])('nobody is asked where %s', async (_, happen) => {
  const get = () => new Promise<null>((resolve) => setTimeout(() => resolve(null), 5))
  services.lazy(PreferencesService, () => ({ get }) as unknown as PreferencesService)
  happen()
  await new ExtSurveysService().suggestSatisfactionSurvey('1001')
  expect(showSheet).not.toHaveBeenCalled()
})
