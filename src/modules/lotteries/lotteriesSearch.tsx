import { map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import { LotteryCard } from './LotteryCard'
import { LotteriesRepository } from './lotteriesRepository'
import { lotteryDetails } from './routes'
import { type RunningLottery, watchRunningLotteries } from './runningLotteries'

/** Finds what the list of lotteries shows. */
export const lotteriesSearch: SearchSource<RunningLottery> = {
  key: 'LotteriesSearch',
  title: 'lotteries.list.search.title',
  search: (text) =>
    watchRunningLotteries().pipe(map((running) => running.filter(({ lottery }) => fits(text)(lottery)))),
  refresh: () => services.get(LotteriesRepository).refreshLotteries(),
  id: ({ lottery }) => lottery.code,
  label: ({ lottery }) => lottery.name ?? '',
  open: ({ lottery: { code } }) => services.get(NavigationService).pushNamed(lotteryDetails, { code }),
  card: (found) => <LotteryCard {...found} found />,
}
