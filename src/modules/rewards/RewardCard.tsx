import { priceParts } from '../../core/format/price'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { Price } from '../../core/ui/Price'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './RewardCard.module.css'
import type { Reward } from './reward'
import { rewardDetails } from './routes'
import { WishlistButton } from './WishlistButton'

interface Props {
  reward: Reward
  /** As wide as the screen, it says more of the reward. */
  wide?: boolean
  /** How many of its categories it names. */
  categories?: number
  /** Stands in its corner in place of the heart. */
  badge?: string
  /** Analytics count its taps under it, with "_tap" and, for the heart, "_like" behind. */
  name?: string
  place?: 'list' | 'home'
}

export function RewardCard({ reward, wide, categories = wide ? 3 : 1, badge, name = 'rewards_item', place }: Props) {
  const plan = reward.availablePricePlans[0]
  const category = reward.categoryNames(categories)
  return (
    <div className={styles.reward}>
      <Card
        name={`${name}_tap`}
        className={`${styles.card} ${wide ? styles.wide : ''}`}
        onClick={() => services.get(NavigationService).pushNamed(rewardDetails, { rewardCode: reward.code })}
        {...tapsAbout('Reward', reward.code)}
      >
        <RemoteImage file={reward.imageId} />
        {badge && <em>{badge}</em>}
        {category && <small>{category}</small>}
        <strong>{reward.name}</strong>
        {plan && (
          <span className={styles.price}>
            <Price parts={priceParts(plan)} separator=" + " />
          </span>
        )}
      </Card>
      {badge === undefined && (
        <WishlistButton reward={reward} name={`${name}_like`} className={styles.heart} place={place} />
      )}
    </div>
  )
}
