import { firstValueFrom, of, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { CustomerService } from '../customer/customerService'
import { LotteriesRepository } from './lotteriesRepository'
import { Lottery } from './lottery'
import { watchRunningLotteries } from './runningLotteries'

test.each([
  ['a guest, who has no record', false, throwError(() => new Error('Unauthorized')), false],
  ['a member who has agreed to the terms', true, of({ lotteryConsent: true }), true],
])('%s, sees the lotteries that run', async (_, isAuthorized, customer, entered) => {
  const lottery = new Lottery({ code: 'CAR', consentBased: true })
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized }) as never)
  services.lazy(LotteriesRepository, () => ({ watchRunning: () => of([lottery]) }) as never)
  services.lazy(CustomerService, () => ({ watchCustomer: () => customer }) as never)
  expect(await firstValueFrom(watchRunningLotteries())).toEqual([{ lottery, entered }])
})
