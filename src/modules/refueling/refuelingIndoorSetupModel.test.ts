import { beforeEach, expect, test, vi } from 'vitest'
import { lockOf, noteSpending } from '../../core/changes/spendingNotes'
import { PreferencesService } from '../../core/device/storage'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { RefuelingIndoorStatusScreenModel } from './RefuelingIndoorStatusScreen'
import { Refueling } from './refueling'
import { RefuelingIndoorSetupScreenModel } from './refuelingIndoorSetupModel'
import { RefuelingRepository } from './refuelingRepository'

let found: Refueling
let opened: string[]

beforeEach(() => {
  opened = []
  const openPage = async ({ route }: { route: { name: string } }) => void opened.push(route.name)
  services.lazy(NavigationService, () => ({ openPage }) as unknown as NavigationService)
  const repository = {
    findIndoorTransaction: async () => found,
    currentRefueling: async () => found,
    rereadPendingRefueling: () => undefined,
  }
  services.lazy(RefuelingRepository, () => repository as unknown as RefuelingRepository)
})

const till = (status: string, more = {}) => new Refueling({ transactionId: 42, type: 'INDOOR', status, ...more })

test.each<[string, Refueling, string[]]>([
  ['that nobody has paid', till('INITIAL'), []],
  ['of which the back end doesn’t say where it is', till('INITIAL', { type: null }), []],
  ['whose payment was refused', till('FAILED', { paymentStatus: 'DECLINED' }), []],
  ['that was never completed', till('UNCOMPLETED', { paymentStatus: 'CAPTURE_FAILED' }), []],
  ['that was never completed, but paid', till('UNCOMPLETED', { paymentStatus: 'SUCCESS' }), ['refuelingIndoorStatus']],
  ['that the cashier has cancelled', till('CANCELLED'), ['refuelingIndoorStatus']],
  ['that another phone pays', till('PENDING'), ['refuelingIndoorStatus']],
  ['that is paid', till('FINISHED'), ['refuelingIndoorStatus']],
  ['that is paid before the till knows', till('INITIAL', { paymentStatus: 'SUCCESS' }), ['refuelingIndoorStatus']],
  ['of a pump', till('FAILED', { type: 'PREPAYMENT' }), ['refuelingAtPumpStatus']],
])('the code of a purchase %s', async (_, purchase, expected) => {
  found = purchase
  const model = new RefuelingIndoorSetupScreenModel({})
  model.seen.next(true)
  await model.submitCode(['42'])
  expect(opened).toEqual(expected)
  expect(model.isFirst).toBe(expected.length > 0)
})

test('what has become of a purchase takes the place of its page, not of one that has come over it', async () => {
  found = till('FINISHED')
  const model = new RefuelingIndoorSetupScreenModel({})
  const submitted = model.submitCode(['42'])
  await new Promise((resolve) => setTimeout(resolve))
  expect(opened).toEqual([])
  model.seen.next(true)
  await submitted
  expect(opened).toEqual(['refuelingIndoorStatus'])
})

/** At the tap that pays. */
class Paying extends RefuelingIndoorSetupScreenModel {
  mayGoOn() {
    return this.prepare()
  }

  isUnanswered() {
    return this.leadAway()
  }
}

test.each([
  ['is still to be paid', 'INITIAL', true],
  ['the cashier has cancelled since', 'CANCELLED', false],
  ['another phone has failed to pay since', 'FAILED', false],
])('a purchase that %s', async (_, status, expected) => {
  const price = { amount: 5485, currency: 'EUR' }
  found = till('INITIAL', price)
  const model = new Paying({})
  model.seen.next(true)
  await model.submitCode(['42'])
  found = till(status, price)
  expect(await model.mayGoOn()).toBe(expected)
  expect(opened).toEqual(expected ? [] : ['refuelingIndoorStatus'])
})

test('a payment that nobody has answered shows once it is made: he needn’t pay in cash as well', async () => {
  vi.useFakeTimers()
  found = till('INITIAL')
  const model = new Paying({})
  model.seen.next(true)
  await model.submitCode(['42'])
  await model.isUnanswered()
  found = till('FINISHED')
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect(opened).toEqual(['refuelingIndoorStatus'])
})

test('what is still to be paid takes the place of the page that follows it, not of one that has come over it', async () => {
  found = till('INITIAL')
  const model = new RefuelingIndoorStatusScreenModel({ mobileTransactionId: 42, startedFromSetup: false })
  model.seen.next(true)
  model.seen.next(false)
  await new Promise((resolve) => setTimeout(resolve))
  expect(opened).toEqual([])
  model.seen.next(true)
  await expect.poll(() => opened).toEqual(['refuelingIndoorSetup'])
})

class Following extends RefuelingIndoorStatusScreenModel {
  async goesOn() {
    return (await this.goesOnAt(found))?.route.name
  }
}

test.each([
  ['is still to be paid', 'CAPTURE_FAILED', 'refuelingIndoorSetup'],
  ['has been paid after all', 'SUCCESS', undefined],
])('a purchase whose second payment nobody has answered, and that %s', async (_, paymentStatus, expected) => {
  found = till('UNCOMPLETED', { paymentId: '12', paymentStatus })
  const kept = new Map<string, unknown>()
  const preferences = {
    get: async (key: string) => kept.get(key) ?? null,
    set: async (...note: [string, unknown]) => kept.set(...note),
  }
  services.lazy<unknown>(PreferencesService, () => preferences)
  await noteSpending(lockOf('till 42'), { sent: Date.now(), before: found.standing })
  expect(await new Following({ mobileTransactionId: 42, startedFromSetup: false }).goesOn()).toBe(expected)
})
