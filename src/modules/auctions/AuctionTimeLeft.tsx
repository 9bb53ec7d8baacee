import { formatDateTime } from '../../core/format/dates'
import { t } from '../../core/translations/texts'
import { Icon } from '../../core/ui/pictures/Icon'
import styles from './AuctionTimeLeft.module.css'
import type { Auction } from './auction'
import { useAuctionStatus } from './useAuctionStatus'

const labels = { notStarted: 'not_started', started: 'closing', finished: 'finished' } as const

/** When the auction starts or ends, as a strip over its picture; `compact` is for a tile. */
export function AuctionTimeLeft({ auction, compact }: { auction: Auction; compact?: boolean }) {
  const status = useAuctionStatus(auction)
  const { startDate, endDate } = auction
  const date = status === 'notStarted' ? startDate : endDate
  if (!date || (status === 'started' && !startDate)) return null
  return (
    <span className={styles.strip} data-running={status === 'started'}>
      <Icon name="auctions/clock_icon" />
      <span className={compact ? styles.line : undefined}>
        {t(`auctions.common.dates.${labels[status]}${compact ? '' : '_long'}`)}
        <strong>{formatDateTime(date)}</strong>
      </span>
    </span>
  )
}
