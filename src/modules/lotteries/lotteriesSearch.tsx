import { combineLatest, map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import { CustomerService } from '../customer/customerService'
import { LotteryCard } from './LotteryCard'
import { LotteriesRepository } from './lotteriesRepository'
import type { Lottery } from './lottery'
import { lotteryDetails } from './routes'

/** Finds what the list of lotteries shows. */
export const lotteriesSearch: SearchSource<{ lottery: Lottery; entered: boolean }> = {
  key: 'LotteriesSearch',
  title: 'lotteries.list.search.title',
  search: (text) =>
    combineLatest([
      services.get(LotteriesRepository).watchRunning(),
      services.get(CustomerService).watchCustomer(),
    ]).pipe(
      map(([running, customer]) =>
        running.filter(fits(text)).map((lottery) => ({ lottery, entered: customer?.lotteryConsent === true })),
      ),
    ),
  refresh: () => services.get(LotteriesRepository).refreshLotteries(),
  id: ({ lottery }) => lottery.code,
  label: ({ lottery }) => lottery.name ?? '',
  open: ({ lottery: { code } }) => services.get(NavigationService).pushNamed(lotteryDetails, { code }),
  card: (found) => <LotteryCard {...found} found />,
}
