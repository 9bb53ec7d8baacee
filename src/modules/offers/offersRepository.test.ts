import { expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { services } from '../../core/services'
import { Offer, OfferProgressTracker } from './offer'
import { withProgress } from './offersRepository'

const answers: Record<string, unknown> = {
  '/me/progress-trackers': [
    { code: 'T1', transactionRuleCode: 'R1' },
    { code: 'T2', transactionRuleCode: 'R2' },
  ],
  '/me/filled-surveys': [{ survey: { code: 'S1' } }, { survey: null }, {}],
}

test('an offer has the progress of its rule, else its own, and knows whether its survey is filled', async () => {
  const asked: string[] = []
  const ask = async ({ path }: { path: string }) => {
    asked.push(path)
    return answers[path]
  }
  const own = [{ code: 'own' }]
  const offers = [
    { code: 'A', ruleCode: 'R1', progressTrackers: own, surveyCode: 'S1' },
    { code: 'B', ruleCode: 'R9', progressTrackers: own, surveyCode: 'S2' },
    { code: 'C' },
  ]
  expect(await withProgress(offers, ask)).toMatchObject([
    { progressTrackers: [{ code: 'T1' }], surveyFilled: true },
    { progressTrackers: own, surveyFilled: false },
    { code: 'C' },
  ])
  await withProgress([{ code: 'C' }], ask)
  expect(asked).toEqual(['/me/progress-trackers', '/me/filled-surveys', '/me/progress-trackers'])
})

test('what can’t be had of an offer stays as the phone knows it', async () => {
  const ticks = [new OfferProgressTracker({ code: 'T1' })]
  const getById = async () => new Offer({ code: 'A', surveyFilled: true, ticks })
  services.lazy<unknown>(DatabaseService, () => ({ getById }))
  const ask = () => Promise.reject(new Error('no answer'))
  const offers = [{ code: 'A', ruleCode: 'R1', surveyCode: 'S1' }]
  expect(await withProgress(offers, ask)).toMatchObject([{ progressTrackers: ticks, surveyFilled: true }])
})

const now = new Date()
test.each([
  [{ interactive: null }, null],
  [{}, 'activate'],
  [{ required: true }, 'activate'],
  [{ required: true, surveyCode: 'S1' }, 'fill_survey'],
  [{ required: true, surveyCode: 'S1', surveyFilled: true }, 'survey_filled'],
  [{ required: true, surveyCode: 'S1', optedInDate: now }, 'active'],
])('of an offer with %j the next step is %s', (values, step) => {
  expect(new Offer({ interactive: true, ...values }).step).toBe(step)
})
