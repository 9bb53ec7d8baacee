import { combineLatest, map, type Observable, of } from 'rxjs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { CustomerService } from '../customer/customerService'
import { LotteriesRepository } from './lotteriesRepository'
import type { Lottery } from './lottery'

export interface RunningLottery {
  lottery: Lottery
  /** The member has agreed to the terms, and so takes part in all of them. */
  entered: boolean
}

/** The lotteries that run now, as their cards show them. */
export const watchRunningLotteries = (): Observable<readonly RunningLottery[]> =>
  combineLatest([
    services.get(LotteriesRepository).watchRunning(),
    services.get(VyrAuthorizationService).isAuthorized ? services.get(CustomerService).watchCustomer() : of(null),
  ]).pipe(
    map(([running, customer]) =>
      running.map((lottery) => ({ lottery, entered: lottery.consentBased && customer?.lotteryConsent === true })),
    ),
  )
