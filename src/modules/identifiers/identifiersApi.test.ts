import { of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiException, NoConnectionException } from '../../core/errors'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { IdentifiersApi } from './identifiersApi'
import { IdentifiersRepository } from './identifiersRepository'

const request = vi.fn(async (_: { body?: unknown }) => ({}))
const reread = vi.fn(async () => undefined)

beforeEach(() => {
  vi.clearAllMocks()
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  services.lazy(CustomerService, () => ({ rereadCustomer: reread }) as unknown as CustomerService)
  services.lazy(PointsRepository, () => ({ rereadBalance: reread }) as unknown as PointsRepository)
  const cards = { rereadIdentifiers: reread, watchIdentifiers: () => of([{ identifierNo: '7' }]) }
  services.lazy(IdentifiersRepository, () => cards as unknown as IdentifiersRepository)
})

test.each([
  [undefined, { identifierNo: '12' }],
  ['', { identifierNo: '12' }],
  ['987', { identifierNo: '12', identifierSecretNo: '987' }],
])('with the security code %s', async (securityCode, body) => {
  await new IdentifiersApi().addCard('12', securityCode)
  expect(request.mock.lastCall?.[0].body).toEqual(body)
  expect(reread).toHaveBeenCalledTimes(3)
})

const refusal = new ApiException('VALIDATION_ERROR', null, { details: { status: 400 } })
const lost = new NoConnectionException('No answer')

test.each<[string, Error, rereads: number]>([
  ['refused changes nothing', refusal, 0],
  ['sent without an answer may be there: the profile tells', lost, 4],
])('a card %s', async (_, failure, rereads) => {
  request.mockRejectedValueOnce(failure)
  await expect(new IdentifiersApi().addCard('12')).rejects.toBe(failure)
  expect(reread).toHaveBeenCalledTimes(rereads)
})

test.each([
  ['whose answer was lost', lost],
  ['sent a second time', refusal],
])('a card %s that is among the member’s own has been added', async (_, failure) => {
  request.mockRejectedValueOnce(failure)
  await new IdentifiersApi().addCard('7')
})
