import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './CategoryCard.module.css'
import type { RewardCategory } from './rewardCategory'

interface Props {
  category: RewardCategory
  open: () => void
}

export const CategoryCard = ({ category: { code, name, imageId }, open }: Props) => (
  <Card name="reward_category_item_tap" className={styles.card} onClick={open} {...tapsAbout('Reward category', code)}>
    <strong>{name}</strong>
    <span className={styles.picture}>{imageId && <RemoteImage file={imageId} />}</span>
    <Icon name="core/arrow_right_small" size={16} />
  </Card>
)
