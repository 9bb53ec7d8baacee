import { combineLatest, type Observable, of } from 'rxjs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { CarouselSection } from '../home/CarouselSection'
import { defineSection } from '../home/homeSection'
import { useSelectTab } from '../home/selectTab'
import { LotteryTile } from './LotteryTile'
import { LotteriesRepository } from './lotteriesRepository'
import type { Lottery } from './lottery'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

type Shown = readonly [lotteries: readonly Lottery[], customer: Customer | null]

function Running({ data: [lotteries, customer] }: { data: Shown }) {
  const selectTab = useSelectTab()
  return lotteries.length ? (
    <CarouselSection
      title={t('lotteries.home.title')}
      items={lotteries.slice(0, 20)}
      id={({ code }) => code}
      showAll={() => selectTab('lotteries')}
      name="see_all_lotteries_button"
    >
      {(lottery) => <LotteryTile lottery={lottery} entered={customer?.lotteryConsent === true} />}
    </CarouselSection>
  ) : null
}

export const lotteriesSection = defineSection<Shown>({
  watch: (): Observable<Shown> =>
    isMember()
      ? combineLatest([services.get(LotteriesRepository).watchRunning(), services.get(CustomerService).watchCustomer()])
      : of([[], null]),
  refresh: () => (isMember() ? [services.get(LotteriesRepository).refreshLotteries()] : []),
  body: Running,
})
