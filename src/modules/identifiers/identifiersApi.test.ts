import { beforeEach, expect, test, vi } from 'vitest'
import { ApiClient } from '../../core/network/apiClient'
import { ApiException, NoConnectionException } from '../../core/network/errors'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { IdentifiersApi } from './identifiersApi'
import { IdentifiersRepository } from './identifiersRepository'

const request = vi.fn(async (_: { body?: unknown }) => ({}))
const reread = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  services.lazy(CustomerService, () => ({ rereadCustomer: reread }) as unknown as CustomerService)
  services.lazy(PointsRepository, () => ({ rereadBalance: reread }) as unknown as PointsRepository)
  services.lazy(IdentifiersRepository, () => ({ rereadIdentifiers: reread }) as unknown as IdentifiersRepository)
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

test.each<[string, Error, rereads: number]>([
  ['refused changes nothing', new ApiException('VALIDATION_ERROR', null, { details: { status: 400 } }), 0],
  ['sent without an answer may be there: the profile tells', new NoConnectionException('No answer'), 3],
])('a card %s', async (_, failure, rereads) => {
  request.mockRejectedValueOnce(failure)
  await expect(new IdentifiersApi().addCard('12')).rejects.toBe(failure)
  expect(reread).toHaveBeenCalledTimes(rereads)
})
