import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { ColumnList } from '../../../core/ui/lists/ColumnList'
import { SearchButton } from '../../../core/ui/lists/SearchButton'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { times } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { Tabs } from '../../../core/ui/Tabs'
import { LotteryCard, LotteryCardSkeleton } from '../../lotteries/LotteryCard'
import { LotteriesRepository } from '../../lotteries/lotteriesRepository'
import { lotteriesSearch } from '../../lotteries/lotteriesSearch'
import { type RunningLottery, watchRunningLotteries } from '../../lotteries/runningLotteries'

class ExtLotteriesScreenModel extends FreshScreenModel {
  lotteries: readonly RunningLottery[] = []

  override load() {
    this.watch(watchRunningLotteries(), (running) => {
      this.lotteries = running
    })
  }

  override refresh() {
    return services.get(LotteriesRepository).refreshLotteries()
  }
}

const AllTab = () => (
  <Tabs
    label={t('lotteries.list.title')}
    tabs={[{ name: 'all', text: t('lotteries.list.tab_all'), id: 'all_lotteries_tab_item' }]}
    chosen="all"
    choose={() => {}}
  />
)

const LotteryList = ({ model: { lotteries } }: { model: ExtLotteriesScreenModel }) => (
  <PageBody>
    <ColumnList
      items={lotteries}
      id={({ lottery }) => lottery.code}
      gap={12}
      rowHeight={480}
      label={t('lotteries.list.title')}
    >
      {(one) => <LotteryCard {...one} />}
    </ColumnList>
  </PageBody>
)

const LotteryListSkeleton = () => (
  <PageBody>
    {times(3, (at) => (
      <LotteryCardSkeleton key={at} />
    ))}
  </PageBody>
)

export const ExtLotteriesScreen = defineScreen({
  model: () => new ExtLotteriesScreenModel(),
  title: 'lotteries.list.title',
  guest: { picture: 'ext/guest_lotteries_large' },
  top: AllTab,
  actions: () => <SearchButton source={lotteriesSearch} />,
  loading: LotteryListSkeleton,
  empty: ({ lotteries }) => !lotteries.length && { text: 'lotteries.list.empty', picture: 'ext/lotteries_empty_large' },
  body: LotteryList,
})
