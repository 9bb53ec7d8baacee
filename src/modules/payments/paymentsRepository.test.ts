import { of } from 'rxjs'
import { beforeEach, expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { NoConnectionException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'

const request = {
  transactionId: '7',
  transactionName: 'ORDER',
  paymentMethodId: 'visa',
  merchantId: 'm',
  amount: 1999,
  currency: 'EUR',
}
const charged = '/me/payment-service/payments/p1/charge'
const created = '/me/payment-service/payments'
let known: unknown
let sent: string[]
let location: string | undefined
/** What there is of a purchase once a payment was made for it. */
let made: readonly object[]

beforeEach(() => {
  sent = []
  location = 'https://pay.example/payments/p1'
  made = payment('NEW')
  services.lazy(DatabaseService, () => ({ write: async () => {} }) as unknown as DatabaseService)
  const answer = async ({ method, path }: Call) => {
    if (method === 'GET') {
      if (known instanceof Error) throw known
      return { data: known }
    }
    sent.push(path)
    if (path === created) known = made
    return { header: () => location }
  }
  services.lazy(ApiClient, () => ({ request: answer }) as unknown as ApiClient)
})

const payment = (status: string, paymentMethodId?: string, declineReason?: string) => [
  { id: 'p1', status, paymentMethodId, declineReason },
]

const declinedElsewhere = { id: 'p2', status: 'DECLINED', paymentMethodId: 'mastercard' }

test.each([
  ['unknown yet', [], [created, charged]],
  ['made, but never charged', payment('NEW'), [charged]],
  ['being charged', payment('CHARGING', 'visa'), []],
  ['paid', payment('SUCCESS', 'visa'), []],
  ['paid with another card', payment('SUCCESS', 'mastercard'), []],
  ['paid, though another phone’s was declined', [...payment('SUCCESS', 'visa'), declinedElsewhere], []],
  ['being charged to another card', payment('CHARGING', 'mastercard'), []],
  ['declined', payment('DECLINED', 'visa'), []],
  ['declined, and he wants it again', payment('DECLINED', 'visa'), [charged], true],
  ['waiting for the bank, and he wants it again', payment('DECLINED', 'visa', 'THREE_D_SECURE'), [], true],
  ['declined with another card', payment('DECLINED', 'mastercard'), [charged]],
])('a purchase whose payment is %s', async (_, answer, calls, again = false) => {
  known = answer
  expect(await new PaymentsRepository('gateway').createAndChargePayment(request, again)).toBe('p1')
  expect(sent).toEqual(calls)
})

test.each([
  [
    'has opened one of its own: both charge that',
    [{ id: 'p0', status: 'NEW' }],
    'p0',
    [created, '/me/payment-service/payments/p0/charge'],
  ],
  ['charges it already', [{ id: 'p0', status: 'CHARGING', paymentMethodId: 'mastercard' }], 'p0', [created]],
  ['has asked, and nobody lists the new one yet', undefined, 'p1', [created, charged]],
])('when another phone pays for the same at the same moment, and %s', async (_, other, paid, calls) => {
  known = []
  made = other ? [...other, ...made] : []
  expect(await new PaymentsRepository('gateway').createAndChargePayment(request)).toBe(paid)
  expect(sent).toEqual(calls)
})

test('nothing is charged while nobody can say whether it was paid', async () => {
  known = new NoConnectionException('No connection')
  await expect(new PaymentsRepository('gateway').createAndChargePayment(request)).rejects.toBe(known)
  expect(sent).toEqual([])
})

test('a payment whose address nobody names is the one of its purchase', async () => {
  location = undefined
  known = []
  expect(await new PaymentsRepository('gateway').createAndChargePayment(request)).toBe('p1')
  expect(sent).toEqual([created, charged])
})

test('a new card that the answer doesn’t name is the one that wasn’t there before, and its bank is asked', async () => {
  const card = (id: string, status: string) => new PaymentMethod({ methodId: id, type: 'CARD', status })
  const all = [card('old', 'PENDING')]
  const nextAction = { type: 'redirect_url', url: 'https://bank.example' }
  const answer = async ({ method }: Call) => {
    if (method === 'POST') all.push(card('new', 'PENDING'))
    return { data: method === 'POST' ? { nextAction } : [], header: () => undefined }
  }
  services.lazy(ApiClient, () => ({ request: answer }) as unknown as ApiClient)
  services.lazy(
    DatabaseService,
    () => ({ write: async () => true, watchQuery: () => of([...all]) }) as unknown as DatabaseService,
  )
  expect(await new PaymentsRepository('gateway').addPaymentMethod({ type: 'CARD', merchantId: 'm' })).toEqual({
    id: 'new',
    nextActionType: nextAction.type,
    nextActionUrl: nextAction.url,
  })
})
