import { ItemList } from '../../core/ui/lists/ItemList'
import { PageBody } from '../../core/ui/screens/PageBody'
import { times } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import type { LotteryPrize } from './lottery'
import { LotteryModel } from './lotteryModel'
import { PrizeCard, PrizeCardSkeleton } from './PrizeCard'

/** Prizes have no id of their own, and may have the same name. */
const places = (prizes: readonly LotteryPrize[]) => prizes.map((prize, place) => ({ prize, place }))

export const LotteryPrizesScreen = defineScreen({
  model: (args: { code: string }) => new LotteryModel(args),
  title: 'lotteries.prizes.title',
  public: true,
  loading: () => (
    <PageBody>
      {times(10, (at) => (
        <PrizeCardSkeleton key={at} />
      ))}
    </PageBody>
  ),
  empty: ({ lottery }) =>
    !lottery?.prizes?.length && { text: 'lotteries.prizes.empty', picture: 'lotteries/empty_large' },
  body: ({ model }) => (
    <PageBody>
      <ItemList
        items={places(model.lottery!.prizes!)}
        id={({ place }) => place}
        gap={12}
        rowHeight={125}
        view="prizes_list"
      >
        {({ prize }) => <PrizeCard prize={prize} />}
      </ItemList>
    </PageBody>
  ),
})
