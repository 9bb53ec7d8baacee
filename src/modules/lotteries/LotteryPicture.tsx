import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './LotteryPicture.module.css'

interface Props {
  file: string | null
  /** Says that the member takes part. */
  entered: string | false
  className?: string
}

export const LotteryPicture = ({ file, entered, className = '' }: Props) => (
  <span className={`${styles.picture} ${className}`}>
    <RemoteImage file={file} />
    {entered && <em>{entered}</em>}
  </span>
)
