import { BehaviorSubject, of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { NoConnectionException } from '../../../core/errors'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { CustomerService } from '../../customer/customerService'
import { AppTrackingService } from '../../tracking/appTrackingService'
import { PermissionsModel } from './permissionsModel'

const customer = new BehaviorSubject({ lotteryConsent: true, permissions: { email: false, sms: true, push: null } })
const change = vi.fn(async () => true)

beforeEach(() => {
  change.mockClear()
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  services.lazy(ParametersService, () => ({ watch: () => of(null) }) as unknown as ParametersService)
  services.lazy(CustomerService, () => ({ watchCustomer: () => customer, change }) as unknown as CustomerService)
  const consents = of({ analytics: false, crashes: false })
  services.lazy(AppTrackingService, () => ({ consents }) as unknown as AppTrackingService)
})

const shown = () => {
  const model = new PermissionsModel()
  model.reload()
  return model
}

test('the switches show what is stored, and send nothing by that', () => {
  const { marketing, lotteries, tracking } = shown()
  expect([marketing.value, lotteries.value, tracking.value]).toEqual([true, true, false])
  customer.next({ ...customer.value, lotteryConsent: false })
  expect(lotteries.value).toBe(false)
  customer.next({ ...customer.value, lotteryConsent: true })
  expect(change).not.toHaveBeenCalled()
})

test.each([
  ['is accepted', async () => true, false],
  ['needs a code that the member doesn’t give', async () => false, true],
  ['fails', () => Promise.reject(new NoConnectionException('No connection')), true],
])('a switch stays as the member left it only when the change %s', async (_, answer, after) => {
  const { lotteries } = shown()
  change.mockImplementationOnce(answer)
  lotteries.value = false
  await expect.poll(() => lotteries.value).toBe(after)
  await new Promise((resolve) => setTimeout(resolve))
  expect(lotteries.value).toBe(after)
  expect(change).toHaveBeenCalledTimes(1)
})
