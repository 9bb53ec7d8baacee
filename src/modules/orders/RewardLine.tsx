import type { ReactNode } from 'react'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './RewardLine.module.css'

interface Props {
  reward: { name: string | null; imageId: string | null }
  /** How many there are, and what they cost. */
  children: ReactNode
}

/** A reward in the basket or in an order. */
export const RewardLine = ({ reward: { name, imageId }, children }: Props) => (
  <div className={styles.line}>
    <div className={styles.picture}>
      <RemoteImage file={imageId} />
    </div>
    <div className={styles.text}>
      <strong>{name}</strong>
      {children}
    </div>
  </div>
)
