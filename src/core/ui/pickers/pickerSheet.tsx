import { from, Observable, of, startWith, switchMap } from 'rxjs'
import { t } from '../../translations/texts'
import { Bone } from '../Bone'
import { ChoiceRow } from '../fields/ChoiceRow'
import { Field } from '../fields/field'
import { settledText } from '../fields/settledText'
import { TextField } from '../fields/TextField'
import { Icon } from '../Icon'
import { ItemList } from '../lists/ItemList'
import { Ring } from '../Spinner'
import { VyrScreenModel } from '../screenModel'
import { type Close, defineSheet } from '../sheet'
import { tapsAbout } from '../tapsAbout'
import styles from './pickerSheet.module.css'

export type ItemId = string | number

/** What every picker can be told; its answer is the chosen item, or null when the member took the choice back. */
export interface PickerArguments {
  selected?: ItemId | null
  clearable?: boolean
  title?: string
}

/** A list to choose one item from, as data. */
export interface Picker<T, A> {
  title: (args: A) => string
  id: (item: T) => ItemId
  label: (item: T) => string | null
  /** The whole list… */
  items?: (args: A) => Observable<readonly T[]>
  refresh?: (args: A) => Promise<unknown>
  /** …or what fits the text that the member typed. */
  search?: (text: string, args: A, signal: AbortSignal) => Promise<readonly T[]>
  /** For so long the chosen row stays in view, in milliseconds. */
  delay?: number
  /** Under this name analytics count the taps on rows, and as this kind of item the row itself. */
  name: string
  itemType: string
}

class PickerModel<T, A extends PickerArguments> extends VyrScreenModel {
  items: readonly T[] | null = null
  selected: ItemId | null
  searching = false
  readonly query = new Field('')

  constructor(
    readonly picker: Picker<T, A>,
    readonly args: A,
    readonly close: Close<T | null>,
  ) {
    super()
    this.selected = args.selected ?? null
  }

  override load() {
    const { items, id } = this.picker
    if (items)
      this.watch(items(this.args), (all) => {
        this.items = all
        // Nobody can see a choice that isn't in the list.
        if (!all.some((item) => id(item) === this.selected)) this.selected = null
      })
    else
      this.watch(
        settledText(this.query).pipe(
          startWith(this.query.value),
          switchMap((text) => this.#search(text.trim())),
        ),
        (found) => {
          this.items = found
          this.searching = false
        },
      )
  }

  override refresh = async () => void (await this.picker.refresh?.(this.args))

  override get canRefresh() {
    return !!this.picker.refresh
  }

  choose(item: T | null) {
    this.selected = item && this.picker.id(item)
    this.changed()
    const closing = setTimeout(() => this.close(item), this.picker.delay ?? 500)
    this.own(() => clearTimeout(closing))
  }

  /** A newer text ends the search of an older one. */
  #search(text: string): Observable<readonly T[] | null> {
    this.searching = text !== ''
    this.changed()
    if (!text) return of(null)
    return new Observable((subscriber) => {
      const ending = new AbortController()
      const search = from(this.picker.search!(text, this.args, ending.signal)).subscribe(subscriber)
      return () => {
        search.unsubscribe()
        ending.abort()
      }
    })
  }
}

function PickerList<T, A extends PickerArguments>({ model }: { model: PickerModel<T, A> }) {
  const { items, selected, searching, query, picker } = model
  return (
    <>
      {picker.search && (
        <div className={styles.search}>
          <TextField
            kind="search"
            aria-label={t('core.common.search')}
            placeholder={t('core.common.search')}
            field={query}
            prefix={<Icon name="core/search_icon" />}
            suffix={searching && <Ring size={24} />}
          />
        </div>
      )}
      <div className={picker.search && styles.found}>
        {items?.length === 0 && <p className={styles.none}>{t('core.common.empty')}</p>}
        {items && (
          <ItemList items={items} id={picker.id} rowHeight={57}>
            {(item) => (
              <ChoiceRow
                name={picker.name}
                selected={picker.id(item) === selected}
                onClick={() => model.choose(item)}
                {...tapsAbout(picker.itemType, picker.id(item))}
              >
                {picker.label(item)}
              </ChoiceRow>
            )}
          </ItemList>
        )}
      </div>
    </>
  )
}

const Loading = () => (
  <div className={styles.loading}>
    {[60, 40, 75, 50, 65, 45].map((width) => (
      <Bone key={width} height={16} width={`${width}%`} />
    ))}
  </div>
)

/** The sheet of a picker. */
export const pickerSheet = <T, A extends PickerArguments = PickerArguments>(picker: Picker<T, A>) =>
  defineSheet<A, T | null, PickerModel<T, A>>({
    model: (args, close) => new PickerModel(picker, args, close),
    title: (args) => args.title ?? picker.title(args),
    clear: (model, args) => (args.clearable ? () => model.choose(null) : undefined),
    loading: Loading,
    body: PickerList,
  })
