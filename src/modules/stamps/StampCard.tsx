import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Card } from '../../core/ui/Card'
import { times } from '../../core/ui/screens/Skeletons'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { stampDetails } from './routes'
import styles from './StampCard.module.css'
import { StampGrid } from './StampGrid'
import type { Stamp } from './stamp'

interface Props {
  stamp: Stamp
  /** Whose words it uses. */
  place: 'list' | 'home'
}

/** What the card still needs, and the stamps around the member's last one. */
export const StampCard = ({ stamp, place }: Props) => (
  <Card
    name="stamps_item_tap"
    data-key={place === 'home' ? 'home_stamps_item_tap_gesture' : 'stamps_item_tap_gesture'}
    className={styles.card}
    onClick={() => services.get(NavigationService).pushNamed(stampDetails, { code: stamp.code })}
    {...tapsAbout('Stamp', stamp.code)}
  >
    <span className={styles.title}>
      <strong>{stamp.title}</strong>
      <span>{t(`ext.stamps.${place}.details`)}</span>
    </span>
    <StampGrid stamp={stamp} rows={2} />
  </Card>
)

export const StampCardSkeleton = () => (
  <Card>
    <Bone width="60%" height={22} />
    <div className={styles.bones}>
      {times(10, (at) => (
        <Bone key={at} />
      ))}
    </div>
  </Card>
)
