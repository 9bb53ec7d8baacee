import type { ComponentType } from 'react'
import type { Observable } from 'rxjs'
import { VyrScreenModel } from '../../core/ui/screenModel'
import type { CmsNavigationItem } from '../cms/navigations'

/** What the editors have said about a section; null where the app itself has put it there. */
export type SectionItem = CmsNavigationItem | null

/** A part of the home screen, as its feature gives it. */
export interface HomeSection<T> {
  /** What is stored, at once, and then each change. */
  watch: (item: SectionItem) => Observable<T>
  /** Pull to refresh: everything that it shows, each for itself. */
  refresh?: (item: SectionItem) => readonly Promise<unknown>[]
  /** Without anything to show it gives null, and the section takes no room. */
  body: ComponentType<{ data: T; item: SectionItem }>
}

export const defineSection = <T>(section: HomeSection<T>) => section as unknown as HomeSection<unknown>

type Load = () => HomeSection<unknown> | Promise<HomeSection<unknown>>

/** The state of one section. Each loads, fails and tries again without the others. */
export class HomeSectionModel extends VyrScreenModel {
  readonly key: string
  readonly item: SectionItem
  readonly #load: Load
  section: HomeSection<unknown> | undefined
  data: unknown
  /** The member has come near it. */
  #started = false

  constructor(key: string, item: SectionItem, load: Load) {
    super()
    this.key = key
    this.item = item
    this.#load = load
  }

  start() {
    this.#started = true
    this.reload()
  }

  /** The member is back: what is old is fetched behind what is there. */
  reloadQuietly() {
    if (this.#started) this.reload({ quietly: true })
  }

  override async pull() {
    if (this.#started) await super.pull()
  }

  override load() {
    const section = this.section ?? this.#load()
    if (section instanceof Promise) return section.then((loaded) => this.#show(loaded))
    this.#show(section)
  }

  override async refresh() {
    await Promise.allSettled(this.section?.refresh?.(this.item) ?? [])
  }

  #show(section: HomeSection<unknown>) {
    this.section = section
    this.watch(section.watch(this.item), (data) => {
      this.data = data
    })
  }
}
