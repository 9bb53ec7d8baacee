import { formatDate } from '../../core/format/dates'
import { formatWhole } from '../../core/format/numbers'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ButtonLook } from '../../core/ui/ButtonLook'
import { Card } from '../../core/ui/Card'
import { Bones } from '../../core/ui/screens/Skeletons'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './LotteryCard.module.css'
import { LotteryPicture } from './LotteryPicture'
import type { Lottery } from './lottery'
import { lotteryLabel } from './lotteryTypeLabel'
import { lotteryDetails } from './routes'

interface Props {
  lottery: Lottery
  /** The member takes part: in all whose terms he has agreed to, or with lots of his own. */
  entered: boolean
  /** Which of its dates matters now. */
  until?: 'register_until' | 'draw_date'
  /** Among what a search has found. */
  found?: boolean
}

export function LotteryCard({ lottery, entered, until = 'register_until', found = false }: Props) {
  const { consentBased, boughtLots } = lottery
  const date = until === 'draw_date' ? lottery.drawingDate : lottery.endDate
  return (
    <Card
      name={found ? 'lotteries_search_item_tap' : 'lottery_item_tap'}
      className={styles.card}
      onClick={() => services.get(NavigationService).pushNamed(lotteryDetails, { code: lottery.code })}
      {...tapsAbout('Lottery', lottery.code)}
    >
      <LotteryPicture
        file={lottery.smallImageId ?? lottery.largeImageId}
        entered={
          entered &&
          (consentBased
            ? t('ext.lotteries.list.entered')
            : t('lotteries.list.entries', { quantity: formatWhole(boughtLots ?? 0) }))
        }
        className={styles.picture}
      />
      <small>{lotteryLabel(lottery)}</small>
      <strong>{lottery.name}</strong>
      {date && (
        <small>
          {t(`lotteries.list.${until}`)}
          {formatDate(date)}
        </small>
      )}
      {consentBased && (
        <ButtonLook name="lottery_button_tap" className={styles.open}>
          {t(entered ? 'ext.lotteries.list.view' : 'ext.lotteries.list.enter')}
        </ButtonLook>
      )}
    </Card>
  )
}

export const LotteryCardSkeleton = () => (
  <Card className={styles.card}>
    <Bones of={[{ height: 240 }, { width: 80, height: 12 }, 1, { width: 140, height: 12 }, { height: 44 }]} />
  </Card>
)
