import type { ComponentType } from 'react'
import type { Observable } from 'rxjs'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import type { CmsNavigationItem } from '../cms/navigations'

/** What the editors have said about a section; null where the app itself has put it there. */
export type SectionItem = CmsNavigationItem | null

/** A part of the home screen, as its feature gives it. */
export interface HomeSection<T> {
  /** What is stored, at once, and then each change. */
  watch: (item: SectionItem, seen: Observable<boolean>) => Observable<T>
  /** Pull to refresh: everything that it shows, each for itself. */
  refresh?: (item: SectionItem) => readonly Promise<unknown>[]
  /** The shape of what comes; without one, a plain block. */
  loading?: ComponentType
  /** Without anything to show it gives null, and the section takes no room. */
  body: ComponentType<{ data: T; item: SectionItem }>
}

export const defineSection = <T>(section: HomeSection<T>) => section as unknown as HomeSection<unknown>

/** One of the first view comes with the home screen; the code of any other is fetched when the member comes near it. */
type Source = HomeSection<unknown> | (() => Promise<HomeSection<unknown>>)

/** The state of one section. Each loads, fails and tries again without the others. */
export class HomeSectionModel extends FreshScreenModel {
  readonly key: string
  readonly item: SectionItem
  readonly #source: Source
  /** Of its skeleton; 0 for what shows only when it has something to say. */
  readonly height: number
  section: HomeSection<unknown> | undefined
  data: unknown
  /** The member has come near it. */
  #started = false

  constructor(key: string, item: SectionItem, source: Source, height: number) {
    super()
    this.height = height
    this.key = key
    this.item = item
    this.#source = source
    if (typeof source !== 'function') this.section = source
    // What is in memory shows in home's first look.
    if (this.section) this.start()
  }

  get isStarted() {
    return this.#started && !this.isDisposed
  }

  start() {
    if (this.isStarted) return
    this.#started = true
    this.begin()
  }

  /** Starts it, and is done when it has come, or can't. */
  come() {
    this.start()
    return this.until(() => !this.busy || this.isDisposed)
  }

  /** The member is back: what is old is fetched behind what is there. */
  reloadQuietly() {
    if (this.#started) this.reload({ quietly: true })
  }

  override async pull() {
    if (!this.#started) return
    if (this.error) return this.reload({ quietly: true })
    const fetched = await Promise.allSettled(this.section?.refresh?.(this.item) ?? [])
    // A part that couldn't be had before is watched anew.
    if (fetched.some(({ status }) => status === 'fulfilled')) this.reload({ quietly: true })
  }

  /** What can't be shown doesn't stay. */
  override fail(error: unknown) {
    this.data = undefined
    super.fail(error)
  }

  override load() {
    if (this.section) return this.#show(this.section)
    if (typeof this.#source === 'function') return this.#source().then((section) => this.#show(section))
  }

  #show(section: HomeSection<unknown>) {
    this.section = section
    this.watch(section.watch(this.item, this.seen), (data) => {
      this.data = data
    })
  }
}
