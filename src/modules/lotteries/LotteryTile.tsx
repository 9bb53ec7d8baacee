import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { LotteryPicture } from './LotteryPicture'
import styles from './LotteryTile.module.css'
import type { Lottery } from './lottery'
import { lotteryLabel } from './lotteryTypeLabel'
import { lotteryDetails } from './routes'

/** The lower form, for several side by side. */
export const LotteryTile = ({ lottery, entered }: { lottery: Lottery; entered: boolean }) => (
  <Card
    name="lotteries_item_tap"
    className={styles.tile}
    onClick={() => services.get(NavigationService).pushNamed(lotteryDetails, { code: lottery.code })}
    {...tapsAbout('Lottery', lottery.code)}
  >
    <LotteryPicture
      file={lottery.smallImageId ?? lottery.largeImageId}
      entered={entered && t('ext.lotteries.home.entered')}
      className={styles.picture}
    />
    <span className={styles.words}>
      <small>{lotteryLabel(lottery)}</small>
      <strong>{lottery.name}</strong>
      {lottery.endDate && (
        <small>
          {t('ext.lotteries.home.end_date')} {formatDate(lottery.endDate)}
        </small>
      )}
      <span className={styles.enter}>
        {t(lottery.consentBased && !entered ? 'ext.lotteries.home.enter' : 'ext.lotteries.home.view')}
      </span>
    </span>
  </Card>
)
