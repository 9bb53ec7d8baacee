import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Bones } from '../../core/ui/screens/Skeletons'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './LotteryCard.module.css'
import { LotteryPicture } from './LotteryPicture'
import type { Lottery } from './lottery'
import { lotteryTypeLabel } from './lotteryTypeLabel'
import { lotteryDetails } from './routes'

/** One button as a whole: what stands at its foot looks like a button, and leads to the same details. */
export const LotteryCard = ({ lottery, entered }: { lottery: Lottery; entered: boolean }) => (
  <Card
    name="lottery_item_tap"
    className={styles.card}
    onClick={() => services.get(NavigationService).pushNamed(lotteryDetails, { code: lottery.code })}
    {...tapsAbout('Lottery', lottery.code)}
  >
    <LotteryPicture file={lottery.smallImageId ?? lottery.largeImageId} entered={entered} className={styles.picture} />
    <small>{lotteryTypeLabel(lottery)}</small>
    <strong>{lottery.name}</strong>
    {lottery.endDate && (
      <small>
        {t('lotteries.list.register_until')}
        {formatDate(lottery.endDate)}
      </small>
    )}
    <span className={styles.open}>{t(entered ? 'ext.lotteries.list.view' : 'ext.lotteries.list.enter')}</span>
  </Card>
)

export const LotteryCardSkeleton = () => (
  <Card className={styles.card}>
    <Bones of={[{ height: 240 }, { width: 80, height: 12 }, 1, { width: 140, height: 12 }, { height: 44 }]} />
  </Card>
)
