import { tap } from 'rxjs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { Price } from '../../core/ui/Price'
import { GuestView } from '../../core/ui/screens/GuestView'
import { LoadFailed } from '../../core/ui/screens/LoadFailed'
import { PageBody } from '../../core/ui/screens/PageBody'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { screenTabs } from '../../core/ui/screens/screenTabs'
import { AuctionCard } from '../auctions/AuctionCard'
import { type AuctionListEntry, watchEntries } from '../auctions/auctionListEntry'
import { AuctionsRepository } from '../auctions/auctionsRepository'
import type { PointsBalance } from '../points/balance'
import { PointsRepository } from '../points/pointsRepository'
import { CatalogueSkeleton, CatalogueView, RewardList } from './CatalogueView'
import { CatalogueButtons } from './CategoryScreen'
import { CatalogueModel } from './catalogueModel'
import styles from './MainMenuRewardsScreen.module.css'
import { RewardsRepository } from './rewardsRepository'
import { mainMenuRewards } from './routes'

const tabs = ['rewards', 'auctions', 'wishlist'] as const
type Tab = (typeof tabs)[number]
const pictures = { auctions: 'auctions/empty_large', wishlist: 'rewards/empty_large' } as const

class MainMenuRewardsScreenModel extends CatalogueModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  tab: Tab = 'rewards'
  balance: PointsBalance | null = null
  auctions: readonly AuctionListEntry[] | undefined = this.isMember ? undefined : []
  /** Why nobody knows yet what is there. */
  missing: Partial<Record<Tab, unknown>> = {}

  override get step() {
    return `${this.tab} ${super.step}`
  }

  get wishlist() {
    return this.rewards.filter(({ wishlist }) => this.isMember && wishlist)
  }

  isKnown(tab: Tab) {
    if (this.busy || this.error) return false
    if (tab !== 'wishlist' || !this.isMember) return !!this[tab]
    return !this.rewards.length || this.rewards.some(({ wishlist }) => wishlist !== null)
  }

  override load() {
    super.load()
    if (!this.isMember) return
    this.missing = {}
    const miss = (tab: Tab) => (error: unknown) => {
      this.missing[tab] = error
      this.changed()
    }
    services.get(RewardsRepository).fetchWishes().catch(miss('wishlist'))
    const soonestFirst = [
      ['endDate', 'asc'],
      ['name', 'asc'],
    ] as const
    this.watchBeside(watchEntries({ sort: soonestFirst }).pipe(tap({ error: miss('auctions') })), (auctions) => {
      this.auctions = auctions
    })
    this.watchBeside(services.get(PointsRepository).watchBalance(), (balance) => {
      this.balance = balance
    })
  }

  override async refresh() {
    await Promise.all([
      super.refresh(),
      this.isMember && services.get(AuctionsRepository).refreshAuctions(),
      this.isMember && services.get(PointsRepository).refreshBalance(),
    ])
    if (Object.keys(this.missing).length) this.reload({ quietly: true })
  }
}

const RewardTabs = screenTabs('rewards.list.title', tabs, (name, model: MainMenuRewardsScreenModel) => ({
  text: `${t(`rewards.list.tab_${name}`)}${model.isKnown(name) ? ` (${model[name]?.length})` : ''}`,
  id: `${name}_tab_item`,
  view: `${name}_tab`,
}))

const BalanceAndTabs = ({ model }: { model: MainMenuRewardsScreenModel }) => (
  <>
    {model.isMember && (
      <p className={styles.balance}>
        {model.balance && (
          <>
            {t('rewards.list.balance_title')}{' '}
            <Price
              parts={[
                { points: model.balance.totalPointsBalance ?? 0, pointTypeName: t('rewards.list.balance_points') },
              ]}
            />
          </>
        )}
      </p>
    )}
    <RewardTabs model={model} />
  </>
)

function Rewards({ model }: { model: MainMenuRewardsScreenModel }) {
  const { tab, isMember } = model
  if (tab === 'rewards') return <CatalogueView model={model} heading="rewards.list.categories" large />
  if (!isMember) return <GuestView text={`rewards.list.guest.${tab}`} picture={pictures[tab]} />
  if (!model.isKnown(tab))
    return model.missing[tab] ? (
      <LoadFailed model={model} of={mainMenuRewards} error={model.missing[tab]} />
    ) : (
      <CatalogueSkeleton />
    )
  if (tab === 'wishlist') return <RewardList rewards={model.wishlist} empty="empty_wishlist" />
  if (!model.auctions?.length)
    return <StateView picture="auctions/empty_large" message={t('rewards.list.empty_auctions')} />
  return (
    <PageBody>
      <ColumnList items={model.auctions} id={({ auction }) => auction.code} gap={12} rowHeight={420}>
        {(entry) => <AuctionCard place="list" {...entry} />}
      </ColumnList>
    </PageBody>
  )
}

export const MainMenuRewardsScreen = defineScreen({
  model: () => new MainMenuRewardsScreenModel(),
  title: ({ tab }) => t(tab === 'rewards' ? 'rewards.list.title' : `rewards.list.tab_${tab}`),
  titleAtOnce: true,
  public: true,
  actions: CatalogueButtons,
  top: BalanceAndTabs,
  loading: CatalogueSkeleton,
  body: Rewards,
})
