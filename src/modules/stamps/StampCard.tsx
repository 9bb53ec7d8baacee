import type { ReactNode } from 'react'
import { formatNumber } from '../../core/format/numbers'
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

interface FrameProps {
  stamp: Stamp
  children: ReactNode
  'data-key'?: string
}

/** A tap on it shows the whole card. */
const Frame = ({ stamp, ...rest }: FrameProps) => (
  <Card
    name="stamps_item_tap"
    className={styles.card}
    onClick={() => services.get(NavigationService).pushNamed(stampDetails, { code: stamp.code })}
    {...tapsAbout('Stamp', stamp.code)}
    {...rest}
  />
)

interface Props {
  stamp: Stamp
  /** Whose words it uses. */
  place: 'list' | 'home'
}

/** What the card still needs, and the stamps around the member's last one. */
export const StampCard = ({ stamp, place }: Props) => (
  <Frame stamp={stamp} data-key={place === 'home' ? 'home_stamps_item_tap_gesture' : 'stamps_item_tap_gesture'}>
    <span className={styles.title}>
      <strong>{stamp.title}</strong>
      <span>{t(`ext.stamps.${place}.details`)}</span>
    </span>
    <StampGrid stamp={stamp} rows={2} />
  </Frame>
)

/** How many cards like this one the member has filled. */
export const CollectedCards = ({ stamp }: { stamp: Stamp }) =>
  stamp.fullCards > 0 && (
    <span className={styles.collected}>{t('stamps.common.collected', { count: formatNumber(stamp.fullCards) })}</span>
  )

/** The platform's form, which tells of no gains on the way. */
export const PlainStampCard = ({ stamp }: { stamp: Stamp }) => (
  <Frame stamp={stamp}>
    <span className={styles.title}>
      <strong>{stamp.name}</strong>
      <CollectedCards stamp={stamp} />
    </span>
    <StampGrid stamp={stamp} rows={2} plain />
  </Frame>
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
