import { beforeEach, expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { NoConnectionException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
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

beforeEach(() => {
  sent = []
  services.lazy(DatabaseService, () => ({ write: async () => {} }) as unknown as DatabaseService)
  const answer = async ({ method, path }: Call) => {
    if (method === 'GET') {
      if (known instanceof Error) throw known
      return { data: known }
    }
    sent.push(path)
    return { header: () => 'https://pay.example/payments/p1' }
  }
  services.lazy(ApiClient, () => ({ request: answer }) as unknown as ApiClient)
})

const payment = (status: string, paymentMethodId?: string, declineReason?: string) => [
  { id: 'p1', status, paymentMethodId, declineReason },
]

test.each([
  ['unknown yet', [], [created, charged]],
  ['made, but never charged', payment('NEW'), [charged]],
  ['being charged', payment('CHARGING', 'visa'), []],
  ['paid', payment('SUCCESS', 'visa'), []],
  ['paid with another card', payment('SUCCESS', 'mastercard'), []],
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

test('nothing is charged while nobody can say whether it was paid', async () => {
  known = new NoConnectionException('No connection')
  await expect(new PaymentsRepository('gateway').createAndChargePayment(request)).rejects.toBe(known)
  expect(sent).toEqual([])
})
