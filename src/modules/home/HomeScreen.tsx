import { type ComponentType, type ReactNode, useEffect } from 'react'
import { catchError, combineLatest, of } from 'rxjs'
import { quietMoment } from '../../core/files/quietMoment'
import { inTurn } from '../../core/inTurn'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Bone } from '../../core/ui/Bone'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { type CmsNavigationDatabaseModel, CmsNavigationsRepository } from '../cms/navigations'
import { CustomerService } from '../customer/customerService'
import type { HomeSectionModel } from '../menu/homeSection'
import { GuestHeader } from './GuestHeader'
import { HeroSkeleton } from './Hero'
import styles from './HomeScreen.module.css'
import { HomeSectionView } from './HomeSectionView'
import { listSections, makeSections } from './homeSections'
import { homeNavigationAlias } from './navigationAlias'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

interface Edition {
  /** Stays over the page for a member. */
  Head?: ComponentType
  /** Scrolls with it, and greets guests too. */
  Top?: ComponentType
  /** Fetches anew what the two show. Never fails. */
  refresh?: () => Promise<unknown>
  /** In place of a member's sections when there is nothing in any. */
  Empty?: ComponentType
  /** A member without a card doesn't see what serves only with one. */
  asksForCard?: boolean
}

export class HomeScreenModel extends VyrScreenModel {
  sections: readonly HomeSectionModel[] = []
  readonly #edition: Edition

  constructor(edition: Edition = {}) {
    super()
    this.#edition = edition
    this.seen.subscribe((seen) => this.#tell(seen))
  }

  override load() {
    const alias = homeNavigationAlias()
    const navigation = alias
      ? services
          .get(CmsNavigationsRepository)
          .watchNavigation(alias)
          .pipe(catchError(() => of('failed' as const)))
      : of(null)
    const customer = isMember()
      ? services
          .get(CustomerService)
          .watchCustomer()
          .pipe(catchError(() => of(null)))
      : of(null)
    this.watch(combineLatest([navigation, customer]), ([items, who]) => {
      // Without the editors' list the member gets the app's own, unless there is something on the screen.
      if (items === 'failed' && this.sections.length) return
      const hasCard = !this.#edition.asksForCard || !!who?.identifierNumber
      const listed = listSections(items as CmsNavigationDatabaseModel | null, hasCard, isMember())
      this.sections = makeSections(listed, this.sections)
      this.#tell(this.seen.value)
    })
  }

  /** Its sections are seen when it is. */
  #tell(seen: boolean) {
    for (const section of this.sections) if (section.seen.value !== seen) section.seen.next(seen)
  }

  override async refresh() {
    const alias = homeNavigationAlias()
    const header = isMember() ? this.#edition.refresh?.() : undefined
    try {
      if (alias) await services.get(CmsNavigationsRepository).refreshNavigation(alias, { force: true })
      // It may have been missing so far.
      this.reload({ quietly: true })
    } finally {
      for (const section of this.sections) section.pull()
      await header
    }
  }

  /** What has grown old meanwhile is fetched behind what is there. */
  override async onReturned() {
    this.reload({ quietly: true })
    // One by one: all together would hold up the member's next tap.
    for (const section of this.sections)
      if (this.seen.value) {
        await quietMoment()
        section.reloadQuietly()
      }
  }
}

function Home({ model: { sections }, children }: { model: HomeScreenModel; children: ReactNode }) {
  // In turn, behind what the member sees: a keyboard or a screen reader finds only what is there. A few at a time, as with
  // poor reception each takes its seconds.
  useEffect(() => {
    let left = false
    const next = inTurn(4)
    for (const section of sections)
      next(async () => {
        if (!left) await quietMoment()
        if (!left) await section.come()
      })
    return () => {
      left = true
    }
  }, [sections])
  return (
    <div className={styles.home} data-key={`home_screen_${isMember() ? 'customer' : 'guest'}_widget`}>
      {children}
      {sections.map((section) => (
        <HomeSectionView key={section.key} model={section} />
      ))}
    </div>
  )
}

const HomeSkeleton = ({ children }: { children: ReactNode }) => (
  <div className={styles.home}>
    {isMember() ? <HeroSkeleton height={368} /> : children}
    <Bone height={124} />
    <Bone height={124} />
  </div>
)

export const homeScreen = (edition: Edition) => {
  const { Head, Top, Empty } = edition
  const greeting = () => !isMember() && !Top && <GuestHeader place="home" />
  return defineScreen({
    model: () => new HomeScreenModel(edition),
    title: 'ext.core.main_menu.home',
    public: true,
    head: () => isMember() && Head && <Head />,
    loading: () => (
      <>
        {Top && <Top />}
        <HomeSkeleton>{greeting()}</HomeSkeleton>
      </>
    ),
    body: ({ model }: { model: HomeScreenModel }) => (
      <>
        {Top && <Top />}
        <Home model={model}>{greeting()}</Home>
        {isMember() && Empty && (
          <div className={styles.nothing}>
            <Empty />
          </div>
        )}
      </>
    ),
  })
}
