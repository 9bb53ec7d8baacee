import { type ComponentType, useEffect, useState } from 'react'
import { combineLatest, of } from 'rxjs'
import { same } from '../../../core/database/model'
import { PreferencesService } from '../../../core/device/storage'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { AppVersionView } from '../../../core/ui/AppVersionView'
import { Card } from '../../../core/ui/Card'
import { ExpandablePanel } from '../../../core/ui/ExpandablePanel'
import { LoadFailed } from '../../../core/ui/screens/LoadFailed'
import { Bones, times } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { useViewKey } from '../../../core/ui/viewKey'
import { CmsNavigationsRepository } from '../../cms/navigations'
import { CustomerService } from '../../customer/customerService'
import { defineSection, HomeSectionModel } from '../../menu/homeSection'
import { GuestHeader } from '../GuestHeader'
import { Hero, HeroSkeleton } from '../Hero'
import { HomeSectionView } from '../HomeSectionView'
import { MemberCards } from '../MemberCards'
import { MemberHeader } from '../MemberHeader'
import { moreMenuNavigationAlias } from '../navigationAlias'
import { type Recognition, refreshRecognition, watchRecognition } from '../recognition'
import { mainMenuMore } from '../routes'
import { MoreMenuRow } from './MoreMenuRow'
import styles from './MoreMenuScreen.module.css'
import { type MoreMenuEntry, type MoreMenuGroup, moreMenuGroups } from './moreMenu'
import { entryKinds } from './moreMenuEntries'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

const memberSection = defineSection<Recognition>({
  watch: (item) => watchRecognition(item?.property('code') ?? ''),
  refresh: (item) => refreshRecognition(item?.property('code') ?? ''),
  loading: () => <HeroSkeleton height={236} />,
  body: ({ data: { customer, tier, balance } }) => (
    <Hero className={styles.member}>
      <h1>{t('ext.core.home.recognition_greeting', { name: customer?.firstName ?? '' })}</h1>
      <MemberCards tier={tier} balance={balance} name="more_menu_recognition_redeem_points_button" />
    </Hero>
  ),
})

interface Edition {
  /** Scrolls with the page and says what else the member's own section does, and greets guests too. */
  Top?: ComponentType
  /** Fetches anew what it shows. Never fails. */
  refresh?: () => Promise<unknown>
  /** A member without a card doesn't see what serves only with one. */
  asksForCard?: boolean
  /** The phone's identifier stands under the version. */
  showsDevice?: boolean
  /** Each entry ends with one. */
  hasArrows?: boolean
}

class MoreMenuScreenModel extends FreshScreenModel {
  readonly edition: Edition
  groups: readonly MoreMenuGroup[] = []
  member: HomeSectionModel | undefined
  /** What waits behind an entry, by its kind. */
  readonly counts = new Map<string, number>()

  constructor(edition: Edition) {
    super()
    this.edition = edition
  }

  override load() {
    const alias = moreMenuNavigationAlias()
    const navigation = alias ? services.get(CmsNavigationsRepository).watchNavigation(alias) : of(null)
    const customer = isMember() ? services.get(CustomerService).watchCustomer() : of(null)
    this.watch(combineLatest([navigation, customer]), ([menu, who]) => {
      this.groups = moreMenuGroups(menu, !this.edition.asksForCard || !!who?.identifierNumber, isMember())
      const status = menu?.items?.find(({ alias }) => alias === 'recognition') ?? null
      if (isMember() && !this.edition.Top && !(this.member && same(this.member.item, status)))
        this.member = new HomeSectionModel('recognition', status, memberSection, 236)
    })
    if (!isMember()) return
    for (const [kind, { count }] of Object.entries(entryKinds))
      if (count) this.watchBeside(count(), (waiting) => this.counts.set(kind, waiting))
  }

  override async refresh() {
    const alias = moreMenuNavigationAlias()
    await Promise.all([
      this.member?.pull(),
      isMember() && this.edition.refresh?.(),
      alias && services.get(CmsNavigationsRepository).refreshNavigation(alias, { force: true }),
    ])
  }

  override onReturned() {
    super.onReturned()
    this.member?.reloadQuietly()
  }

  open({ kind, item }: MoreMenuEntry) {
    entryKinds[kind]!.open(item, (action) => this.act(action))
  }
}

/** Stays as the member leaves it, also after a restart. */
function Group({ model, group, alone }: { model: MoreMenuScreenModel; group: MoreMenuGroup; alone: boolean }) {
  const preferences = services.get(PreferencesService)
  const key = `MoreMenuGroup_${group.code}_Expanded` as const
  const [expanded, setExpanded] = useState<boolean>()
  // biome-ignore lint/correctness/useExhaustiveDependencies: read once; from then on the panel knows
  useEffect(() => {
    preferences.get(key).then(
      (kept) => setExpanded(kept ?? group.expanded),
      () => setExpanded(true),
    )
  }, [key])
  const rows = group.entries.map((entry) => (
    <MoreMenuRow
      key={entry.kind}
      entry={entry}
      count={model.counts.get(entry.kind)}
      arrow={model.edition.hasArrows}
      open={() => model.open(entry)}
    />
  ))
  const title = group.name ?? (group.label && t(group.label))
  if (alone || !title) return <Card className={styles.loose}>{rows}</Card>
  if (expanded === undefined) return null
  return (
    <ExpandablePanel
      title={title}
      name="more_menu_group_expand_button"
      data-key="more_menu_group_expand_button"
      initiallyExpanded={expanded}
      onToggle={(open) => void preferences.set(key, open).catch(() => undefined)}
    >
      <div className={styles.rows}>{rows}</div>
    </ExpandablePanel>
  )
}

const Groups = ({ model }: { model: MoreMenuScreenModel }) => (
  <div className={styles.groups} data-key={useViewKey('menu_widget')}>
    {model.groups.map((group, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: several groups of loose entries share a code
      <Group key={`${group.code} ${at}`} model={model} group={group} alone={model.groups.length === 1} />
    ))}
  </div>
)

const logOut: MoreMenuEntry = { kind: 'logout', item: null }

/** Whatever becomes of the menu, a member finds the way out of his account. */
const MissingMenu = ({ model }: { model: MoreMenuScreenModel }) => (
  <>
    {model.error ? (
      <LoadFailed model={model} of={mainMenuMore} />
    ) : (
      <div className={styles.groups} aria-busy="true" inert>
        {times(4, (at) => (
          <Card key={at}>
            <Bones of={[2]} from={at} />
          </Card>
        ))}
      </div>
    )}
    {isMember() && (
      <Card className={styles.loose}>
        <MoreMenuRow entry={logOut} arrow={model.edition.hasArrows} open={() => model.open(logOut)} />
      </Card>
    )}
  </>
)

const Menu = ({ model }: { model: MoreMenuScreenModel }) => (
  <div className={styles.menu} data-key={useViewKey(isMember() ? 'customer_widget' : 'guest_widget')}>
    {model.member && <HomeSectionView model={model.member} />}
    {!isMember() && !model.edition.Top && <GuestHeader place="more" />}
    {model.busy || model.error ? <MissingMenu model={model} /> : <Groups model={model} />}
    <AppVersionView identifier={model.edition.showsDevice} data-key={useViewKey('app_version')} />
  </div>
)

export const moreMenuScreen = (edition: Edition) => {
  const { Top } = edition
  return defineScreen({
    model: () => new MoreMenuScreenModel(edition),
    title: 'ext.core.main_menu.more',
    public: true,
    head: () => isMember() && !Top && <MemberHeader names="more_menu_customer" />,
    ownStates: true,
    body: ({ model }: { model: MoreMenuScreenModel }) => (
      <>
        {Top && <Top />}
        <Menu model={model} />
      </>
    ),
  })
}

export const ExtMoreMenuScreen = moreMenuScreen({ asksForCard: true })
