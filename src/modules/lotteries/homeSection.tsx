import { combineLatest, type Observable, of } from 'rxjs'
import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { tapsAbout } from '../../core/ui/tapsAbout'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { CarouselSection } from '../home/CarouselSection'
import { defineSection } from '../home/homeSection'
import { useSelectTab } from '../home/selectTab'
import styles from './homeSection.module.css'
import { LotteryPicture } from './LotteryPicture'
import { LotteriesRepository } from './lotteriesRepository'
import type { Lottery } from './lottery'
import { lotteryTypeLabel } from './lotteryTypeLabel'
import { lotteryDetails } from './routes'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

const LotteryTile = ({ lottery, entered }: { lottery: Lottery; entered: boolean }) => (
  <Card
    name="lotteries_item_tap"
    className={styles.tile}
    onClick={() => services.get(NavigationService).pushNamed(lotteryDetails, { code: lottery.code })}
    {...tapsAbout('Lottery', lottery.code)}
  >
    <LotteryPicture
      file={lottery.smallImageId ?? lottery.largeImageId}
      entered={entered}
      place="home"
      className={styles.picture}
    />
    <span className={styles.words}>
      <small>{lotteryTypeLabel(lottery)}</small>
      <strong>{lottery.name}</strong>
      {lottery.endDate && (
        <small>
          {t('ext.lotteries.home.end_date')} {formatDate(lottery.endDate)}
        </small>
      )}
      <span className={styles.enter}>{t(entered ? 'ext.lotteries.home.view' : 'ext.lotteries.home.enter')}</span>
    </span>
  </Card>
)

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
