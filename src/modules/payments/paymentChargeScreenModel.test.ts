import { of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PreferencesService } from '../../core/device/storage'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { PointsRepository } from '../points/pointsRepository'
import { Payment } from './payment'
import { PaymentChargeScreenModel } from './paymentChargeScreenModel'
import { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { paymentChargeFailure } from './routes'

const chargeData = {
  paymentMethodId: 'visa',
  transactionId: '7',
  transactionName: 'ORDER',
  amount: 499,
  currency: 'EUR',
}
const paymentWith = (paymentMethodId: string, status: string) =>
  new Payment({ paymentId: 'p1', transactionId: '7', paymentMethodId, status })
const replaceNamed = vi.fn()
const close = vi.fn()
const notes = new Map<string, string | null>()
let answers: (Payment | null)[]
const charged = vi.fn(async () => 'p1')

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  notes.clear()
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(NavigationService, { replaceNamed })
  register(PointsRefreshService, { refreshAfterOperation: () => {} })
  register(PointsRepository, {})
  register(PreferencesService, {
    get: async (key: string) => notes.get(key) ?? null,
    set: async (key: string, value: string | null) => void notes.set(key, value),
  })
  register(PaymentsRepository, {
    method: { watch: () => of(new PaymentMethod({ methodId: 'visa', type: 'CARD', merchantId: 'm' })) },
    createAndChargePayment: charged,
    currentPayment: async () => answers.shift(),
  })
})

afterEach(() => void vi.useRealTimers())

function open() {
  const model = new PaymentChargeScreenModel({ chargeData }, close)
  model.seen.next(true)
  model.reload()
  return model
}

test('an answer that still tells of the card before this one doesn’t end its payment', async () => {
  answers = [paymentWith('mastercard', 'DECLINED'), paymentWith('visa', 'CHARGING'), paymentWith('visa', 'SUCCESS')]
  const model = open()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(close).toHaveBeenCalledWith(true)
  expect(replaceNamed).not.toHaveBeenCalled()
  model.dispose()
})

test('a payment that couldn’t be found is looked for again when the member wants that, and charged once', async () => {
  answers = [null, paymentWith('visa', 'DECLINED')]
  const model = open()
  await expect.poll(() => model.error).not.toBeNull()
  model.reload()
  await expect.poll(() => replaceNamed).toHaveBeenCalledWith(paymentChargeFailure, expect.anything())
  expect(charged).toHaveBeenCalledOnce()
  model.dispose()
})

test('the note of a payment that is decided goes, that of another one stays', async () => {
  answers = [paymentWith('visa', 'CHARGING'), paymentWith('visa', 'SUCCESS')]
  const model = open()
  await vi.advanceTimersByTimeAsync(10)
  const other = JSON.stringify({ id: 'PaymentsChargeAction', transactionId: '8' })
  notes.set('PaymentsActionKey', other)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(close).toHaveBeenCalledWith(true)
  expect(notes.get('PaymentsActionKey')).toBe(other)
  model.dispose()
})
