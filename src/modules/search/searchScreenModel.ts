import type { ReactNode } from 'react'
import {
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  filter,
  map,
  merge,
  type Observable,
  of,
  Subject,
  startWith,
  switchAll,
  switchMap,
  take,
  tap,
} from 'rxjs'
import { same } from '../../core/database/model'
import { networkReturns } from '../../core/device/connectivity'
import { logger } from '../../core/device/logger'
import { Field } from '../../core/ui/fields/field'
import { settledText } from '../../core/ui/fields/settledText'
import type { Findable, SearchTag } from '../../core/ui/lists/searchSource'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { SearchHintsService } from './searchHintsService'

/** What is searched in, and where its history lies. */
export interface Search<K extends Findable> {
  key: string
  title: string
  /** Begins the keys of its texts. */
  words: 'core.search' | 'core.global_search'
  /** The kinds of things that can be found. */
  kinds: () => Observable<readonly K[]>
  tags: () => Observable<readonly SearchTag[]>
  /** What was found of a kind, as it stands where the member knows it from. */
  things(kind: K, items: readonly unknown[]): ReactNode
  /** Ends the key of the view that says that there is nothing. */
  emptyKey: string
}

/** What was found of one kind. */
export interface Found<K> {
  kind: K
  items: readonly unknown[]
  /** Nobody could say what bears the tags: the text alone has narrowed it. */
  withoutTags?: boolean
}

interface Question {
  text: string
  tags: readonly SearchTag[]
}

interface Answer<K> {
  question: Question
  found: readonly Found<K>[]
  /** A kind that has to ask the network may still have something. */
  complete: boolean
  /** Why there is nothing at all. */
  error: unknown
}

const log = logger('SearchScreenModel')
const enough = 3

/** From what the member types or chooses to what there is, and what he has searched for before. */
export class SearchScreenModel<K extends Findable> extends VyrScreenModel {
  readonly query = new Field('')
  tags: readonly SearchTag[] = []
  hints: readonly string[] = []
  answer: Answer<K> | null = null
  /** The member has seen enough names: he wants the things themselves. */
  committed = false

  #kinds: readonly K[] = []
  #chosen: readonly string[] = []
  /** The member has said that he means this text, however short it is. */
  #meant = ''
  readonly #now = new Subject<void>()
  readonly #hints = new SearchHintsService()

  constructor(readonly search: Search<K>) {
    super()
  }

  override load() {
    const { key, kinds, tags } = this.search
    // Without its tags one can search as well.
    const narrowing = tags().pipe(
      startWith([]),
      catchError(() => of([])),
    )
    this.watch(narrowing, (all) => {
      this.tags = all
    })
    // Why, the next line of the log says, and the reports.
    const hints = this.#hints.watch(key).pipe(tap({ error: () => log.severe(`Watch search hint for ${key} error`) }))
    this.watch(hints, (all) => {
      this.hints = all.map(({ hint }) => hint)
    })
    const answers = kinds().pipe(
      switchMap((all) => {
        this.#kinds = all
        return this.#answers()
      }),
    )
    this.watch(answers, (answer) => {
      this.answer = answer
      this.error = answer?.error ?? null
    })
    const typing = this.query.changes.subscribe(() => this.changed())
    this.own(() => typing.unsubscribe())
  }

  override async refresh() {
    await Promise.all(this.#kinds.map((kind) => kind.refresh()))
  }

  override get analyticsItem() {
    return { type: 'Search', value: this.query.value }
  }

  get question(): Question {
    return { text: this.query.value, tags: this.tags.filter((tag) => this.isChosen(tag)) }
  }

  get isEmpty() {
    return same(this.question, { text: '', tags: [] })
  }

  get searching() {
    return this.#asks(this.question) && !(this.answer?.complete && same(this.answer.question, this.question))
  }

  isChosen({ code }: SearchTag) {
    return this.#chosen.includes(code)
  }

  toggle({ code }: SearchTag) {
    this.#chosen = this.#chosen.includes(code) ? this.#chosen.filter((one) => one !== code) : [...this.#chosen, code]
    this.answer = null
    this.#ask()
  }

  /** Searches again for what the member has searched for before. */
  repeat(hint: string) {
    this.#meant = hint
    this.query.value = hint
    this.#ask()
  }

  clear() {
    this.#chosen = []
    this.query.value = ''
    this.#ask()
  }

  commit() {
    const { text } = this.question
    this.#meant = text
    const { key } = this.search
    const failed = `Add search hint for ${key} with ${text} error`
    if (text) this.#hints.add(key, text).catch((error) => log.severe(failed, error))
    this.committed = true
    this.#ask()
  }

  clearHistory() {
    const { key } = this.search
    this.#hints.clear(key).catch((error) => log.severe(`Clear search hints for ${key} error`, error))
  }

  override get step() {
    return this.committed ? 'things' : 'names'
  }

  override mayLeave() {
    if (!this.committed) return true
    this.committed = false
    this.#ask()
    return false
  }

  #ask() {
    this.changed()
    this.#now.next()
  }

  /** A few letters fit too much. */
  #asks({ text, tags }: Question) {
    return this.committed || tags.length > 0 || text.length >= enough || (text !== '' && text === this.#meant)
  }

  /** null while the member hasn't asked anything. */
  #answers(): Observable<Answer<K> | null> {
    return merge(settledText(this.query), this.#now).pipe(
      startWith(undefined),
      map(() => (this.#asks(this.question) ? this.question : null)),
      distinctUntilChanged((a, b) => same(a, b)),
      switchMap((question) => (question ? this.#find(question) : of(null))),
    )
  }

  /** Each kind shows as soon as it is there, and one that fails keeps none of the others away. */
  #find(question: Question): Observable<Answer<K>> {
    const kinds = this.#kinds
    const { text, tags } = question
    const results = kinds.map((kind) => {
      const find = (): Observable<Found<K>> =>
        defer(() => kind.search(text, tags)).pipe(
          map((items) => ({ kind, items })),
          catchError((error) => {
            if (!tags.length) throw error
            const byText = kind.search(text, []).pipe(map((items) => ({ kind, items, withoutTags: true })))
            return networkReturns().pipe(take(1), map(find), startWith(byText), switchAll())
          }),
        )
      return find().pipe(
        catchError((error) => {
          log.severe('Search error', error)
          return of({ kind, error })
        }),
        startWith(null),
      )
    })
    return (kinds.length ? combineLatest(results) : of([])).pipe(
      filter((all) => !all.length || all.some((one) => one !== null)),
      map((all) => {
        const found = all.filter((one) => one && 'items' in one) as Found<K>[]
        const failed = found.some(({ items }) => items.length) ? undefined : all.find((one) => one && 'error' in one)
        const complete = !all.includes(null)
        return { question, found, complete, error: complete && failed && 'error' in failed ? failed.error : null }
      }),
    )
  }
}
