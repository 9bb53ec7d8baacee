import { t } from '../../core/translations/texts'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './LotteryPicture.module.css'

interface Props {
  file: string | null
  /** The member takes part. */
  entered: boolean
  /** Whose words it uses. */
  place?: 'home' | 'list'
  className?: string
}

export const LotteryPicture = ({ file, entered, place = 'list', className = '' }: Props) => (
  <span className={`${styles.picture} ${className}`}>
    <RemoteImage file={file} />
    {entered && <em>{t(`ext.lotteries.${place}.entered`)}</em>}
  </span>
)
