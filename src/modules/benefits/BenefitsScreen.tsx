import { combineLatest } from 'rxjs'
import { NoDataError } from '../../core/errors'
import { formatNumber } from '../../core/format/numbers'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ExpandablePanel } from '../../core/ui/ExpandablePanel'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { FilteredScreenModel } from '../../core/ui/filters/filteredScreenModel'
import { filterQuery } from '../../core/ui/filters/listFilter'
import { Icon } from '../../core/ui/pictures/Icon'
import { PageBody } from '../../core/ui/screens/PageBody'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { screenTabs } from '../../core/ui/screens/screenTabs'
import { CustomerService } from '../customer/customerService'
import { customerRecognitionSchemaTier } from '../customer/routes'
import { TierNameLabel } from '../customer/tiers/TierNameLabel'
import { BenefitCard } from './BenefitCard'
import styles from './BenefitsScreen.module.css'
import { type BenefitTierSection, groupPools } from './benefitGroups'
import type { BenefitPool } from './benefitPool'
import { benefitsFilter } from './benefitsFilter'
import { BenefitsRepository } from './benefitsRepository'

const tabs = { my_status: 'current', next_status: 'next', other: 'other' } as const
type Tab = keyof typeof tabs

interface Tier {
  name: string | null
  priority: number | null
}

class BenefitsScreenModel extends FilteredScreenModel {
  tab: Tab = 'my_status'
  filter = benefitsFilter()
  tiers: Readonly<Record<'current' | 'next', Tier | null>> = { current: null, next: null }
  pools: ReturnType<typeof groupPools> = { current: [], next: [], other: [] }

  override load() {
    const [sort] = filterQuery(this.filter).sort!
    this.watch(
      combineLatest([services.get(CustomerService).watchTier(), services.get(BenefitsRepository).watchPools()]),
      ([{ schema, current, next }, pools]) => {
        if (!schema) throw new NoDataError('No recognition schema')
        this.tiers = { current, next }
        this.pools = groupPools(schema, current, pools, sort!)
      },
    )
  }

  override async refresh() {
    await Promise.all([services.get(BenefitsRepository).refreshPools(), services.get(CustomerService).refreshTier()])
  }
}

const BenefitTabs = screenTabs('benefits.list.title', Object.keys(tabs) as Tab[], (name) => ({
  text: t(`benefits.list.tab_${name}`),
  id: `tier_${tabs[name]}_benefits_tab_item`,
}))

const TierCard = ({ tier }: { tier: Tier }) => (
  <Card className={styles.tier}>
    <TierNameLabel tier={tier} />
    <h2>{t('benefits.list.tier.title', { tierName: tier.name ?? '' })}</h2>
    <p>{t('benefits.list.tier.description')}</p>
    <Button
      look="text"
      name="tier_description_button"
      onClick={() => services.get(NavigationService).pushNamed(customerRecognitionSchemaTier)}
    >
      {t('benefits.list.tier.button')}
      <Icon name="core/button_arrow_small" size={20} />
    </Button>
  </Card>
)

const Pool = ({ pool, hint = false }: { pool: BenefitPool; hint?: boolean }) => (
  <section className={styles.pool}>
    <h3>
      {t('benefits.list.benefit.selected_count', {
        used: formatNumber(pool.limitUsed ?? 0),
        limit: formatNumber(pool.limit ?? 0),
      })}
    </h3>
    {hint && <p>{t('benefits.list.benefit.select')}</p>}
    <ul>
      {pool.benefits.map((benefit) => (
        <li key={benefit.rewardCode}>
          <BenefitCard pool={pool} benefit={benefit} />
        </li>
      ))}
    </ul>
  </section>
)

function TierSection({ section: { tierName, pools, anySelectable } }: { section: BenefitTierSection }) {
  const title = t('benefits.list.benefit.tier_title', { tierName: tierName ?? '' })
  return (
    <ExpandablePanel
      title={title}
      name="tier_benefit_expand_button"
      initiallyExpanded
      shortcut={
        !anySelectable && (
          <p className={styles.locked}>
            <Icon name="benefits/lock" />
            {title}
          </p>
        )
      }
    >
      <div className={styles.pools}>
        {pools.map((pool) => (
          <Pool key={pool.benefitPoolDefinitionId} pool={pool} hint />
        ))}
      </div>
    </ExpandablePanel>
  )
}

function Benefits({ model: { tab, pools, tiers } }: { model: BenefitsScreenModel }) {
  const shown = pools[tabs[tab]]
  if (!shown.length) {
    const empty = tab === 'other' ? 'benefits.list.empty_other' : 'benefits.list.empty'
    return (
      <StateView
        data-key={`benefits_screen_${tab}_empty_widget`}
        picture="benefits/empty_large"
        message={t(tiers.current ? empty : 'benefits.list.empty_tier')}
      />
    )
  }
  const tier = tab === 'other' ? null : tiers[tabs[tab] as keyof typeof tiers]
  return (
    <PageBody className={styles.page}>
      {tier && <TierCard tier={tier} />}
      {tab === 'next_status'
        ? pools.next.map((section) => <TierSection key={section.tierCode} section={section} />)
        : (shown as readonly BenefitPool[]).map((pool) => <Pool key={pool.benefitPoolDefinitionId} pool={pool} />)}
    </PageBody>
  )
}

export const BenefitsScreen = defineScreen({
  model: () => new BenefitsScreenModel(),
  title: 'benefits.list.title',
  guest: { text: 'benefits.list.guest', picture: 'benefits/empty_large' },
  actions: ({ model }) => <FilterButton filter={model.filter} apply={(filter) => model.apply(filter)} />,
  top: BenefitTabs,
  body: Benefits,
})
