import { formatNumber } from '../../core/format/numbers'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './StampGrid.module.css'
import type { Stamp } from './stamp'
import { type StampCell, stampCells } from './stampCells'

/** No card has more rows; another tracker, which a link may name, could count to a million. */
const most = 40

interface Props {
  stamp: Stamp
  rows?: number
  /** Always in five columns, without what the member gets on the way. */
  plain?: boolean
}

/** The stamps of a card: what the member has, what is still open, and what he gets on the way. */
export function StampGrid({ stamp, rows = most, plain }: Props) {
  const { columns, cells, achieved, total } = stampCells(plain ? { ...stamp, ticks: null } : stamp, { rows, plain })
  if (!total) return null
  const gains = cells.flatMap(({ number, text }) => (text ? `${formatNumber(number)}: ${text}` : []))
  return (
    <span
      role="img"
      aria-label={[`${formatNumber(achieved)} / ${formatNumber(total)}`, ...gains].join(', ')}
      className={styles.grid}
      style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}
    >
      {cells.map((cell) => (
        <Cell key={cell.number} {...cell} />
      ))}
    </span>
  )
}

const Cell = ({ number, achieved, imageId, text }: StampCell) => (
  <span className={styles.cell}>
    {achieved ? (
      <RemoteImage file={imageId} placeholder={<Picture name="stamps/stamp" />} />
    ) : (
      <span className={styles.open}>{formatNumber(number)}</span>
    )}
    {text && <small>{text}</small>}
  </span>
)
