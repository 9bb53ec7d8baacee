import { ItemList } from '../../core/ui/lists/ItemList'
import { times } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import styles from './LotteryPrizesScreen.module.css'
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
    <div className={styles.page}>
      {times(10, (at) => (
        <PrizeCardSkeleton key={at} />
      ))}
    </div>
  ),
  empty: ({ lottery }) =>
    !lottery?.prizes?.length && { text: 'lotteries.prizes.empty', picture: 'lotteries/empty_large' },
  body: ({ model }) => (
    <div className={styles.page}>
      <ItemList
        items={places(model.lottery!.prizes!)}
        id={({ place }) => place}
        gap={12}
        rowHeight={125}
        view="prizes_list"
      >
        {({ prize }) => <PrizeCard prize={prize} />}
      </ItemList>
    </div>
  ),
})
