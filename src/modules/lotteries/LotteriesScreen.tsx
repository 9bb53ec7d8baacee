import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { type TextKey, t } from '../../core/translations/texts'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import type { PictureName } from '../../core/ui/pictures/Picture'
import { GuestView } from '../../core/ui/screens/GuestView'
import { PageBody } from '../../core/ui/screens/PageBody'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { screenTabs } from '../../core/ui/screens/screenTabs'
import styles from './LotteriesScreen.module.css'
import { LotteryCard } from './LotteryCard'
import { LotteriesRepository } from './lotteriesRepository'
import { lotteriesSearch } from './lotteriesSearch'
import { groupLotteries, type LotteryGroups } from './lotteryGroups'

interface Tab {
  text: TextKey
  /** What it shows, in parts that may have a title. */
  parts: readonly { of: keyof LotteryGroups; title?: TextKey }[]
  empty: { text: TextKey; picture: PictureName }
}

const tabs = {
  all: {
    text: 'lotteries.list.tab_all',
    parts: [{ of: 'all' }],
    empty: { text: 'lotteries.list.empty', picture: 'offers/empty_large' },
  },
  instant_win: {
    text: 'lotteries.list.tab_instant_win',
    parts: [{ of: 'instantWin' }],
    empty: { text: 'lotteries.list.empty_instant_win', picture: 'offers/active_empty_large' },
  },
  personal: {
    text: 'lotteries.list.tab_personal',
    parts: [
      { of: 'won', title: 'lotteries.list.personal_won_name' },
      { of: 'participating', title: 'lotteries.list.personal_participating_name' },
    ],
    empty: { text: 'lotteries.list.empty_personal', picture: 'offers/active_empty_large' },
  },
} as const satisfies Record<string, Tab>
type TabName = keyof typeof tabs

class LotteriesScreenModel extends FreshScreenModel {
  tab: TabName = 'all'
  groups = groupLotteries([])

  override load() {
    this.watch(services.get(LotteriesRepository).watchLotteries(), (lotteries) => {
      this.groups = groupLotteries(lotteries)
    })
  }

  override refresh() {
    return services.get(LotteriesRepository).refreshLotteries()
  }
}

const LotteryTabs = screenTabs('lotteries.list.title', Object.keys(tabs) as TabName[], (name) => ({
  text: t(tabs[name].text),
  id: `${name}_lotteries_tab_item`,
}))

function Lotteries({ model: { tab, groups } }: { model: LotteriesScreenModel }) {
  const { parts, empty }: Tab = tabs[tab]
  if (tab === 'personal' && !services.get(VyrAuthorizationService).isAuthorized)
    return (
      <GuestView
        data-key="lotteries_screen_guest_widget"
        text="lotteries.list.empty_personal"
        picture="offers/personal_empty_large"
      />
    )
  const filled = parts.filter(({ of }) => groups[of].length)
  if (!filled.length) return <StateView picture={empty.picture} message={t(empty.text)} />
  return (
    <PageBody className={styles.page}>
      {filled.map(({ of, title }) => (
        <section key={of}>
          {title && <h2>{t(title)}</h2>}
          {groups[of].map((lottery) => (
            <LotteryCard
              key={lottery.code}
              lottery={lottery}
              entered={of === 'participating'}
              until={tab === 'personal' ? 'draw_date' : 'register_until'}
            />
          ))}
        </section>
      ))}
    </PageBody>
  )
}

/** The platform's list: its members join each lottery by itself. */
export const LotteriesScreen = defineScreen({
  model: () => new LotteriesScreenModel(),
  title: 'lotteries.list.title',
  public: true,
  actions: () => <SearchButton source={lotteriesSearch} />,
  top: LotteryTabs,
  body: Lotteries,
})
