import { type Module, page } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { Reward } from './reward'
import { RewardCategory } from './rewardCategory'
import { RewardsRepository } from './rewardsRepository'
import { mainMenuRewards, rewardDetails, rewardsBasket } from './routes'

export const rewardsModule: Module = {
  name: 'rewards',
  services: (services) => services.lazy(RewardsRepository, () => new RewardsRepository()),
  models: [Reward, RewardCategory],
  pages: [page(mainMenuRewards, async () => (await import('./MainMenuRewardsScreen')).MainMenuRewardsScreen)],
  links: [
    link({ path: '/rewards/catalog', opens: mainMenuRewards }),
    link({ path: '/rewards/catalog/*', opens: rewardDetails, args: text('rewardCode') }),
    link({ path: '/basket', opens: rewardsBasket }),
  ],
}
