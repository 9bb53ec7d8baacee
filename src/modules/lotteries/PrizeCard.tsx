import { formatWhole } from '../../core/format/numbers'
import { Card } from '../../core/ui/Card'
import { FittedLinesText } from '../../core/ui/FittedLinesText'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { Bones } from '../../core/ui/screens/Skeletons'
import type { LotteryPrize, LotteryWonPrize } from './lottery'
import styles from './PrizeCard.module.css'

/** A prize, with how many there are, or how many the member has won. */
export function PrizeCard({ prize }: { prize: LotteryPrize | LotteryWonPrize }) {
  const count = 'quantity' in prize ? prize.quantity : prize.wonCount
  return (
    <Card className={styles.card}>
      <RemoteImage file={prize.imageId} />
      <div className={styles.words}>
        <strong>{prize.name}</strong>
        <FittedLinesText className={styles.description}>{prize.description}</FittedLinesText>
        {count !== null && <small>{formatWhole(count)}x</small>}
      </div>
    </Card>
  )
}

export const PrizeCardSkeleton = () => (
  <Card>
    <Bones of={[[{ width: 90, height: 90 }, 3]]} />
  </Card>
)
