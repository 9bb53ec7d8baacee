import { of } from 'rxjs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { CarouselSection } from '../menu/CarouselSection'
import { defineSection } from '../menu/homeSection'
import { useSelectTab } from '../menu/selectTab'
import { LotteryTile } from './LotteryTile'
import { LotteriesRepository } from './lotteriesRepository'
import { lotteriesList } from './routes'
import { type RunningLottery, watchRunningLotteries } from './runningLotteries'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

function Running({ data: lotteries }: { data: readonly RunningLottery[] }) {
  const selectTab = useSelectTab()
  return lotteries.length ? (
    <CarouselSection
      texts="lotteries.home"
      items={lotteries.slice(0, 20)}
      id={({ lottery }) => lottery.code}
      showAll={() => selectTab(lotteriesList)}
      name="see_all_lotteries_button"
    >
      {(one) => <LotteryTile {...one} />}
    </CarouselSection>
  ) : null
}

export const lotteriesSection = defineSection<readonly RunningLottery[]>({
  watch: () => (isMember() ? watchRunningLotteries() : of([])),
  refresh: () => (isMember() ? [services.get(LotteriesRepository).refreshLotteries()] : []),
  body: Running,
})
