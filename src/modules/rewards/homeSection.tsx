/*
 * Puts the advertised rewards on the home page as a carousel. `watch` supplies the list that
 * `body` draws, while `refresh` only starts the loading, whose result isn't used here.
 */
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { CarouselSection } from '../menu/CarouselSection'
import { defineSection } from '../menu/homeSection'
import { RewardCard } from './RewardCard'
import type { Reward } from './reward'
import { RewardsRepository } from './rewardsRepository'
import { mainMenuRewards } from './routes'

export const rewardsSection = defineSection<readonly Reward[]>({
  // Looked up when called, not when this module loads, as the services may not be registered by
  // then.
  watch: () => services.get(RewardsRepository).watchAdvertised(),
  refresh: () => [services.get(RewardsRepository).refreshRewards()],
  // Without rewards the section draws nothing, not even its heading or button.
  body: ({ data: rewards }) =>
    rewards.length ? (
      <CarouselSection
        texts="rewards.home"
        items={rewards}
        id={({ code }) => code}
        share="half"
        showAll={() => services.get(NavigationService).pushNamed(mainMenuRewards)}
        name="see_all_rewards_button"
      >
        {(reward) => <RewardCard reward={reward} place="home" />}
      </CarouselSection>
    ) : null,
})
