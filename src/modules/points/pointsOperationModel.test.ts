import { BehaviorSubject, of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig } from '../../core/configuration'
import { NavigationService } from '../../core/navigation/navigationService'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { PaymentMethod } from '../payments/paymentMethod'
import { PaymentsRepository } from '../payments/paymentsRepository'
import { WorldlineService } from '../payments/worldline/worldlineService'
import { PointsOperationPackage } from './operationPackage'
import { type OperationType, PointsOperationResult } from './pointsOperation'
import { PointsOperationScreenModel } from './pointsOperationModel'
import { PointsOperationsRepository } from './pointsOperationsRepository'
import { PointsRepository } from './pointsRepository'

const offer = (code: string, operationType: string, ...pricePlans: object[]) =>
  new PointsOperationPackage({ code, operationType, pointType: 'P', quantityInPackage: 100, pricePlans } as never)
const offers = [
  offer('SEND', 'T', { code: 'SEND_P', paymentVariant: 'P', points: 100 }),
  offer('BUY', 'P', { code: 'BUY_M', paymentVariant: 'M', money: 19.99 }),
  offer(
    'TIER',
    'Q',
    { code: 'TIER_M', paymentVariant: 'M', money: 9 },
    { code: 'TIER_D', paymentVariant: 'D', points: 100, maxPoints: 500, money: 1, maxMoney: 5 },
  ),
]
const packages = new BehaviorSubject(offers)
const visa = new PaymentMethod({ methodId: 'card', type: 'CARD', identifier: 'VISA' })
const methods = new BehaviorSubject<readonly PaymentMethod[]>([])
const submit = vi.fn<PointsOperationsRepository['submitOperation']>()
const simulate = vi.fn<PointsOperationsRepository['simulateOperation']>()
const navigation = {
  openFirst: vi.fn(),
  layers: () => [],
  prepare: vi.fn(),
  showSheet: vi.fn(),
  pushForResult: vi.fn(),
}

beforeEach(() => {
  vi.resetAllMocks()
  for (const send of [submit, simulate])
    send.mockImplementation(async () => new PointsOperationResult({ transactionId: 7 }))
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(ApiConfig, new ApiConfig())
  register(FormValidators, new FormValidators({} as never))
  register(NavigationService, navigation)
  register(ParametersService, { get: async () => 'EUR' })
  register(PaymentsRepository, { watchMethods: () => methods, settledPaymentOf: () => Promise.reject(new Error()) })
  register(WorldlineService, { offerOf: async () => ({ products: [{ id: 1 }] }) })
  register(VyrAuthorizationService, { isAuthorized: true })
  register(PointsRepository, { watchBalance: () => of(null) })
  const operations = { watchPackages: () => packages, submitOperation: submit, simulateOperation: simulate }
  register(PointsOperationsRepository, operations)
  methods.next([])
  packages.next(offers)
})

function open(type: OperationType) {
  const model = new PointsOperationScreenModel({ type })
  if (type === 'T') model.form.add(model.recipient)
  model.reload()
  return model
}
/** To the summary, where the back end has said what it comes to. */
async function toSummary(model: PointsOperationScreenModel) {
  await model.next()
  await model.next()
  await expect.poll(() => model.simulating || model.payment.isChecking).toBe(false)
}

const shown = () => navigation.showSheet.mock.calls.map(([sheet]) => sheet.name)

test('a member who has nothing to pay with can give points away', async () => {
  const model = open('T')
  model.choose('SEND', { quantity: 2 })
  expect(model.canGoOn).toBe(false)
  model.recipient.value = '704'
  await toSummary(model)
  expect(model.canGoOn).toBe(true)
  await model.next()
  const request = { targetIdentifierNo: '704', packages: [{ code: 'SEND_P', quantity: 2 }] }
  expect(submit.mock.lastCall).toEqual(['T', request, 0])
  expect(navigation.openFirst).toHaveBeenCalledOnce()
})

test('what costs money waits for a way to pay, and is charged to the cent', async () => {
  simulate.mockResolvedValue(new PointsOperationResult({ moneyAmount: 19.99 }))
  const model = open('P')
  model.choose('BUY', { quantity: 1 })
  await toSummary(model)
  expect(model.canGoOn).toBe(false)
  methods.next([visa])
  await expect.poll(() => model.canGoOn).toBe(true)
  submit.mockResolvedValueOnce(new PointsOperationResult({ transactionId: 7, moneyAmount: 19.99 }))
  await model.next()
  expect(navigation.pushForResult.mock.lastCall![1].chargeData).toMatchObject({ amount: 1999, transactionId: '7' })
  // He has left before it was decided, and doesn't look again.
  expect(navigation.openFirst).toHaveBeenCalledOnce()
  expect(shown()).toEqual(['question'])
})

test('the member divides a price himself; his choice outlives a new list of offers', async () => {
  const model = open('Q')
  model.choose('TIER', { quantity: 3 })
  await model.next()
  model.choose('TIER', { plan: 'TIER_D', points: { TIER_D: 300 } })
  packages.next([...packages.value])
  expect(model.taken[0]!.option).toMatchObject({ points: 300, money: 3 })
  expect(simulate.mock.lastCall![1].packages).toEqual([{ code: 'TIER_D', quantity: 3, dynamicPoints: 900 }])
})

test('a plan whose range has changed keeps what the member gives within it', async () => {
  const model = open('Q')
  model.choose('TIER', { quantity: 1, plan: 'TIER_D', points: { TIER_D: 500 } })
  const narrower = { code: 'TIER_D', paymentVariant: 'D', points: 100, maxPoints: 200, money: 1, maxMoney: 5 }
  packages.next([offer('TIER', 'Q', narrower)])
  expect(model.taken[0]!.option).toMatchObject({ points: 200, money: 1 })
})

test.each([
  ['without a number for the payment', { moneyAmount: 5 }, [visa]],
  ['without a way to pay', { moneyAmount: 5, transactionId: 7 }, []],
])('what is booked %s is not called a success, nor booked again', async (_, result, all) => {
  methods.next(all)
  const model = open('T')
  model.choose('SEND', { quantity: 1 })
  model.recipient.value = '704'
  await toSummary(model)
  submit.mockResolvedValueOnce(new PointsOperationResult(result))
  await model.next()
  expect(navigation.openFirst).toHaveBeenCalledOnce()
  expect(shown().at(-1)).toBe('error')
})

test('the answer to an older choice comes too late to count', async () => {
  const answers: ((points: number) => void)[] = []
  simulate.mockImplementation(
    () => new Promise((resolve) => answers.push((points) => resolve(new PointsOperationResult({ points })))),
  )
  const model = open('T')
  model.recipient.value = '704'
  model.choose('SEND', { quantity: 1 })
  await model.next()
  model.choose('SEND', { quantity: 2 })
  answers[1]!(200)
  answers[0]!(100)
  await expect.poll(() => model.simulating).toBe(false)
  expect(model.outcome?.points).toBe(200)
})
