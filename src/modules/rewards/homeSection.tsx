import { priceParts } from '../../core/format/price'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Price } from '../../core/ui/Price'
import { RemoteImage } from '../../core/ui/RemoteImage'
import { tapsAbout } from '../../core/ui/tapsAbout'
import { CarouselSection } from '../home/CarouselSection'
import { defineSection } from '../home/homeSection'
import styles from './homeSection.module.css'
import type { Reward } from './reward'
import { RewardsRepository, shownPricePlan } from './rewardsRepository'
import { mainMenuRewards, rewardDetails } from './routes'
import { WishlistButton } from './WishlistButton'

function RewardCard({ reward }: { reward: Reward }) {
  const plan = shownPricePlan(reward)
  const category = reward.categoryNames(1)
  return (
    <div className={styles.reward}>
      <Card
        name="rewards_item_tap"
        className={styles.card}
        onClick={() => services.get(NavigationService).pushNamed(rewardDetails, { rewardCode: reward.code })}
        {...tapsAbout('Reward', reward.code)}
      >
        <RemoteImage file={reward.firstSmallImageSflId} />
        {category && <small>{category}</small>}
        <strong>{reward.name}</strong>
        {plan && (
          <span className={styles.price}>
            <Price parts={priceParts(plan)} separator=" + " />
          </span>
        )}
      </Card>
      <WishlistButton reward={reward} name="rewards_item_like" className={styles.heart} />
    </div>
  )
}

export const rewardsSection = defineSection<readonly Reward[]>({
  watch: () => services.get(RewardsRepository).watchAdvertised(),
  refresh: () => [services.get(RewardsRepository).refreshRewards()],
  body: ({ data: rewards }) =>
    rewards.length ? (
      <CarouselSection
        title={t('rewards.home.title')}
        items={rewards}
        id={({ code }) => code}
        share={rewards.length > 2 ? 0.465 : 0.485}
        showAll={() => services.get(NavigationService).pushNamed(mainMenuRewards)}
        name="see_all_rewards_button"
      >
        {(reward) => <RewardCard reward={reward} />}
      </CarouselSection>
    ) : null,
})
