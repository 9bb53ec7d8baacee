import { formatPoints } from '../../core/format/points'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './RewardInquiryCard.module.css'
import type { RewardInquiryOption } from './rewardInquiry'

interface Props {
  option: RewardInquiryOption
  /** In a list of several: whether it is the chosen one. */
  selected?: boolean
}

/** What the member gets, and for how many points. */
export const RewardInquiryCard = ({ option, selected }: Props) => (
  <span className={styles.option}>
    <RemoteImage file={option.imageId} />
    <span className={styles.words}>
      <strong>{option.name}</strong>
      {option.points !== null && <span>{formatPoints(option.points)}</span>}
    </span>
    {selected !== undefined && (
      <span className={styles.tick} data-on={selected}>
        <Icon name="ext/reward_inquiry_check" size={22} />
      </span>
    )}
  </span>
)
