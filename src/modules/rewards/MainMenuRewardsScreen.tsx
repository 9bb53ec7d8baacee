import type { ReactNode } from 'react'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { Price } from '../../core/ui/Price'
import { GuestView } from '../../core/ui/screens/GuestView'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { Tabs } from '../../core/ui/Tabs'
import { AuctionCard } from '../auctions/AuctionCard'
import { type AuctionListEntry, watchEntries } from '../auctions/auctionListEntry'
import { AuctionsRepository } from '../auctions/auctionsRepository'
import type { PointsBalance } from '../points/balance'
import { PointsRepository } from '../points/pointsRepository'
import styles from './MainMenuRewardsScreen.module.css'
import { RewardCard } from './RewardCard'
import type { Reward } from './reward'
import { RewardsRepository } from './rewardsRepository'
import { rewardsSearch } from './rewardsSearch'

const tabs = ['rewards', 'auctions', 'wishlist'] as const
type Tab = (typeof tabs)[number]
const pictures = { auctions: 'auctions/empty_large', wishlist: 'rewards/empty_large' } as const

class MainMenuRewardsScreenModel extends VyrScreenModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  tab: Tab = 'rewards'
  balance: PointsBalance | null = null
  rewards: readonly Reward[] = []
  auctions: readonly AuctionListEntry[] = []

  get wishlist() {
    return this.rewards.filter(({ wishlist }) => wishlist)
  }

  override load() {
    this.watch(services.get(RewardsRepository).watchOffered(), (rewards) => {
      this.rewards = rewards
    })
    if (!this.isMember) return
    const soonestFirst = [
      ['endDate', 'asc'],
      ['name', 'asc'],
    ] as const
    this.watch(watchEntries({ sort: soonestFirst }), (auctions) => {
      this.auctions = auctions
    })
    this.watch(services.get(PointsRepository).watchBalance(), (balance) => {
      this.balance = balance
    })
  }

  override async refresh() {
    await Promise.all([
      services.get(RewardsRepository).refreshRewards(),
      this.isMember && services.get(AuctionsRepository).refreshAuctions(),
      this.isMember && services.get(PointsRepository).refreshBalance(),
    ])
  }

  override onReturned() {
    this.reload({ quietly: true })
  }

  choose(tab: Tab) {
    this.tab = tab
    this.changed()
  }
}

const RewardsTabs = ({ model }: { model: MainMenuRewardsScreenModel }) => (
  <>
    {model.balance && (
      <p className={styles.balance}>
        {t('rewards.list.balance_title')} <Price parts={[{ points: model.balance.totalPointsBalance ?? 0 }]} />
      </p>
    )}
    <Tabs
      label={t('rewards.list.title')}
      tabs={tabs.map((name) => ({
        name,
        text: `${t(`rewards.list.tab_${name}`)}${model.busy ? '' : ` (${model[name].length})`}`,
        id: `${name}_tab_item`,
        view: `${name}_tab`,
      }))}
      chosen={model.tab}
      choose={(name) => model.choose(name as Tab)}
    />
  </>
)

interface ListProps<T> {
  items: readonly T[]
  id: (item: T) => string
  empty: ReactNode
  children: (item: T) => ReactNode
}

const CardList = <T,>({ items, id, empty, children }: ListProps<T>) =>
  items.length ? (
    <div className={styles.list}>
      <ColumnList items={items} id={id} gap={12} rowHeight={420}>
        {children}
      </ColumnList>
    </div>
  ) : (
    empty
  )

const RewardList = ({ rewards, empty }: { rewards: readonly Reward[]; empty: 'empty' | 'empty_wishlist' }) => (
  <CardList
    items={rewards}
    id={({ code }) => code}
    empty={<StateView picture="rewards/empty_large" message={t(`rewards.list.${empty}`)} />}
  >
    {(reward) => <RewardCard reward={reward} wide />}
  </CardList>
)

function Rewards({ model }: { model: MainMenuRewardsScreenModel }) {
  const { tab, isMember } = model
  if (tab === 'rewards') return <RewardList rewards={model.rewards} empty="empty" />
  if (!isMember) return <GuestView text={`rewards.list.guest.${tab}`} picture={pictures[tab]} />
  if (tab === 'wishlist') return <RewardList rewards={model.wishlist} empty="empty_wishlist" />
  return (
    <CardList
      items={model.auctions}
      id={({ auction }) => auction.code}
      empty={<StateView picture="auctions/empty_large" message={t('rewards.list.empty_auctions')} />}
    >
      {(entry) => <AuctionCard place="list" {...entry} />}
    </CardList>
  )
}

export const MainMenuRewardsScreen = defineScreen({
  model: () => new MainMenuRewardsScreenModel(),
  title: 'rewards.list.title',
  public: true,
  actions: () => <SearchButton source={rewardsSearch} />,
  top: RewardsTabs,
  body: Rewards,
})
