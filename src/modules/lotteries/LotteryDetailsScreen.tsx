import { activeNowQuery, and, combine, equalTo } from '../../core/database/query'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Carousel } from '../../core/ui/lists/Carousel'
import { defineScreen } from '../../core/ui/screens/screen'
import { RewardCard } from '../rewards/RewardCard'
import type { Reward } from '../rewards/reward'
import { RewardsRepository } from '../rewards/rewardsRepository'
import { JoinButton } from './JoinButton'
import { takesRewards } from './joining'
import { LotteryDetails } from './LotteryDetails'
import styles from './LotteryDetailsScreen.module.css'
import { LotteryDetailsModel } from './lotteryDetailsModel'

class LotteryDetailsScreenModel extends LotteryDetailsModel {
  /** Whoever gets one of these takes part. */
  rewards: readonly Reward[] = []

  override load() {
    super.load()
    const ofLottery = () =>
      combine(activeNowQuery(), {
        filter: and(equalTo('lottery', this.key), equalTo('type', 'L')),
        where: (reward: Reward) => reward.availablePricePlans.length > 0,
      })
    this.watchBeside(services.get(RewardsRepository).watchRewards(ofLottery), (rewards) => {
      this.rewards = rewards
    })
  }

  override async refresh() {
    await Promise.all([super.refresh(), services.get(RewardsRepository).refreshRewards()])
  }
}

const tagsOf = ({ tags }: Reward) =>
  (tags ?? [])
    .slice(0, 2)
    .map(({ code }) => code)
    .join(' • ')

const Details = ({ model: { lottery, rewards } }: { model: LotteryDetailsScreenModel }) => (
  <>
    <LotteryDetails lottery={lottery!} lines={3} points />
    {rewards.length > 0 && takesRewards(lottery!) && (
      <section className={styles.rewards}>
        <p>{t('lotteries.details.coupons.rewards_required')}</p>
        <h2>{t('lotteries.details.coupons.rewards_title')}</h2>
        <Carousel
          label={t('lotteries.details.coupons.rewards_title')}
          items={rewards}
          id={({ code }) => code}
          share="half"
        >
          {(reward) => <RewardCard reward={reward} badge={tagsOf(reward)} name="lottery.details.rewards_item" />}
        </Carousel>
      </section>
    )}
  </>
)

/** The platform's details: its members join each lottery by itself, some by a reward. */
export const LotteryDetailsScreen = defineScreen({
  model: (args: { code: string }) => new LotteryDetailsScreenModel(args),
  title: 'lotteries.list.title',
  public: true,
  kind: 'detail',
  body: Details,
  panel: JoinButton,
})
