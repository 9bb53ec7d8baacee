import { combineLatest, map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { atLeastOne, TagsRepository } from '../../core/reference/tags'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import { RewardCard } from './RewardCard'
import type { Reward } from './reward'
import { RewardsRepository } from './rewardsRepository'
import { rewardDetails } from './routes'

/** Finds what the catalogue shows. */
export const rewardsSearch: SearchSource<Reward> = {
  key: 'RewardsSearch',
  // A guest is asked to log in for his wish; a member's can fail.
  about: () =>
    services.get(VyrAuthorizationService).isAuthorized
      ? { type: 'Search', value: 'RewardsSearch' }
      : { type: 'Rewards search' },
  title: 'rewards.list.search.title',
  tags: () => services.get(TagsRepository).watchTagsOf('R'),
  search(text, tags) {
    const repository = services.get(RewardsRepository)
    return combineLatest([repository.watchOffered(), atLeastOne(repository.codesBearing(tags))]).pipe(
      map(([all, tagged]) => all.filter(fits(text)).filter(({ code }) => !tagged || tagged.has(code))),
    )
  },
  refresh: () => services.get(RewardsRepository).refreshRewards(),
  id: ({ code }) => code,
  label: ({ name }) => name ?? '',
  open: ({ code: rewardCode }) => services.get(NavigationService).pushNamed(rewardDetails, { rewardCode }),
  card: (reward) => <RewardCard reward={reward} wide name="rewards_search_item" />,
}
