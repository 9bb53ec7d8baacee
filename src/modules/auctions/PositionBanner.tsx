import { t } from '../../core/translations/texts'
import { Icon } from '../../core/ui/pictures/Icon'
import styles from './PositionBanner.module.css'
import type { positionOf } from './standing'

export type Position = NonNullable<ReturnType<typeof positionOf>>

/** How the member's own bid stands. */
export const PositionBanner = ({ position }: { position: Position }) => (
  <div role="status" className={styles.banner} data-position={position}>
    <Icon name={position === 'won' ? 'core/thick' : 'core/information_icon'} />
    {position === 'won' ? (
      <p>
        <strong>{t('auctions.details.won.title')}</strong>
        {t('auctions.details.won.message')}
      </p>
    ) : (
      <p>{t(position === 'highest' ? 'auctions.details.highest_bid' : 'auctions.details.outbidden')}</p>
    )}
  </div>
)
