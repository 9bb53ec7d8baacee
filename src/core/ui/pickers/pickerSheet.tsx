import type { ComponentProps, ComponentType, ReactNode } from 'react'
import type { Observable } from 'rxjs'
import type { AnalyticsItem } from '../../analytics'
import { type TextFamily, t } from '../../translations/texts'
import { ChoiceRow } from '../fields/ChoiceRow'
import { Field } from '../fields/field'
import { requiredRule } from '../fields/fieldValidator'
import { Message } from '../fields/Message'
import { ItemList } from '../lists/ItemList'
import { VyrScreenModel } from '../screens/screenModel'
import { type Close, defineSheet } from '../screens/sheet'
import { tapsAbout } from '../screens/tapsAbout'
import { PickerSkeleton } from './PickerSkeleton'
import { NothingFound, SearchedList } from './SearchedList'
import { searched } from './searched'

type ItemId = string | number

/** What every picker can be told; its answer is the chosen item, or null when the member took the choice back. */
export interface PickerArguments {
  selected?: ItemId | readonly ItemId[] | null
  clearable?: boolean
  title?: string
}

/** A list to choose from, as data. */
export interface Picker<T, A, R = T | null> {
  title: (args: A) => string
  /** Begins the keys of the words beside its title, where it has its own. */
  texts?: TextFamily<'cancel'>
  /** null: this row stands for no choice, such as the usual one. */
  id: (item: T) => ItemId | null
  label: (item: T) => ReactNode
  /** The whole list… */
  items?: (args: A) => Observable<readonly T[]>
  refresh?: (args: A) => Promise<unknown>
  /** …or what fits the text that the member typed. */
  search?: (text: string, args: A, signal: AbortSignal) => Promise<readonly T[]>
  /** What is in force, where the arguments don't say. */
  selected?: () => ItemId | null
  /** For so long the chosen row stays in view, in milliseconds. */
  delay?: number
  /** Without it a tap chooses and closes; with it taps only mark, until the member is done. */
  confirm?: Confirm<T, A, R>
  /** Stands over the rows. */
  head?: ComponentType
  /** Stands in their place when there are none. */
  empty?: ComponentType
  loading?: ComponentType
  /** Under this name analytics count the taps on rows, and as this kind of item the row itself. */
  name: string
  itemType: string | ((item: T) => string)
  /** By what they know a row, where that isn't its id. */
  itemValue?: (item: T) => string | null
  /** What the whole list is for them, where that isn't the sheet. */
  about?: (args: A) => AnalyticsItem
  /** The whole key of a row, where that doesn't begin with the sheet's. */
  rowKey?: (item: T) => string
}

interface Confirm<T, A, R> {
  /** The word for it, where that isn't "Done". */
  label?: () => string
  /** The marks at the rows; boxes take several choices. */
  mark?: (args: A) => ComponentProps<typeof ChoiceRow>['mark']
  /** To choose nothing is a choice too. */
  optional?: boolean
  /** Gives the answer. What it does first may fail: then the sheet stays. */
  answer: (chosen: readonly T[], args: A) => R | Promise<R>
}

class PickerModel<T, A extends PickerArguments | void, R> extends VyrScreenModel {
  items: readonly T[] | null = null
  chosen: readonly ItemId[]
  searching = false
  /** The member was done with it: what is missing may be said. */
  judged = false
  /** The answer, while the sheet still shows what was tapped. */
  settled: R | undefined
  readonly query = new Field('')

  constructor(
    readonly picker: Picker<T, A, R>,
    readonly args: A,
    readonly close: Close<R>,
  ) {
    super()
    this.chosen = [told(args).selected ?? picker.selected?.() ?? []].flat()
  }

  override load() {
    const { items, id, confirm } = this.picker
    if (items)
      this.watch(items(this.args), (all) => {
        // Where one must be chosen and there was none, the member has just added it for that.
        const isFirst = this.items?.length === 0 && all.length === 1
        if (isFirst && this.mark === 'radio' && !confirm?.optional) this.chosen = [id(all[0]!)!]
        this.items = all
        // Nobody can see a choice that isn't in the list.
        this.chosen = this.chosen.filter((one) => all.some((item) => id(item) === one))
      })
    else
      this.watch(
        searched(this.query, (text, signal) => this.picker.search!(text, this.args, signal)),
        ({ searching, found }) => {
          this.searching = searching
          this.items = found
        },
      )
  }

  override refresh = async () => void (await this.picker.refresh?.(this.args))

  override get canRefresh() {
    return !!this.picker.refresh
  }

  override get analyticsItem() {
    return this.picker.about?.(this.args)
  }

  isChosen(item: T) {
    const id = this.picker.id(item)
    return id === null ? !this.chosen.length : this.chosen.includes(id)
  }

  typeOf(item: T) {
    const { itemType } = this.picker
    return typeof itemType === 'string' ? itemType : itemType(item)
  }

  get mark() {
    return this.picker.confirm?.mark?.(this.args)
  }

  tap(item: T | null) {
    if (this.settled !== undefined) return
    const id = item && this.picker.id(item)
    if (id === null) this.chosen = []
    else if (this.mark !== 'box') this.chosen = [id]
    else if (this.chosen.includes(id)) this.chosen = this.chosen.filter((one) => one !== id)
    else this.chosen = [...this.chosen, id]
    this.changed()
    if (this.picker.confirm) return
    this.settled = item as R
    const closing = setTimeout(() => this.close(this.settled), this.picker.delay ?? 500)
    this.own(() => clearTimeout(closing))
  }

  /** Nothing is chosen, and something must be. */
  get isIncomplete() {
    return !this.picker.confirm?.optional && !this.items?.some((item) => this.isChosen(item))
  }

  async confirm({ answer }: Confirm<T, A, R>) {
    this.judged = true
    this.changed()
    if (this.isIncomplete) return
    const chosen = this.items!.filter((item) => this.isChosen(item))
    await this.act(async () => this.close(await answer(chosen, this.args)))
  }
}

function PickerList<T, A extends PickerArguments | void, R>({ model }: { model: PickerModel<T, A, R> }) {
  const { items, searching, query, picker } = model
  const { head: Head, empty: Empty = NoItems } = picker
  const list = (
    <>
      {items?.length === 0 && <Empty />}
      {picker.confirm && <Message>{model.judged && model.isIncomplete ? requiredRule.message() : null}</Message>}
      {!!items?.length && Head && <Head />}
      {items && (
        <ItemList items={items} id={(item) => picker.id(item) ?? ''} rowHeight={57}>
          {(item) => (
            <ChoiceRow
              name={picker.name}
              mark={model.mark}
              selected={model.isChosen(item)}
              onClick={() => model.tap(item)}
              {...(picker.rowKey && { 'data-key': picker.rowKey(item) })}
              {...tapsAbout(model.typeOf(item), (picker.itemValue ?? picker.id)(item) ?? undefined)}
            >
              {picker.label(item)}
            </ChoiceRow>
          )}
        </ItemList>
      )}
    </>
  )
  if (!picker.search) return <div>{list}</div>
  return (
    <SearchedList query={query} searching={searching}>
      {list}
    </SearchedList>
  )
}

const NoItems = () => <NothingFound>{t('core.common.empty')}</NothingFound>

/** The sheet of a picker. */
export const pickerSheet = <T, A extends PickerArguments | void = PickerArguments, R = T | null>(
  picker: Picker<T, A, R>,
) =>
  defineSheet<A, R, PickerModel<T, A, R>>({
    model: (args, close) => new PickerModel(picker, args, close),
    title: (args) => told(args).title ?? picker.title(args),
    texts: picker.texts,
    clear: (model, args) => (told(args).clearable ? () => model.tap(null) : undefined),
    done:
      picker.confirm &&
      ((model) => ({
        label: picker.confirm!.label?.(),
        enabled: !!model.items && (model.items.length > 0 || !model.isIncomplete),
        incomplete: model.isIncomplete,
        run: () => model.confirm(picker.confirm!),
      })),
    settled: ({ settled }) => settled,
    loading: picker.loading ?? PickerSkeleton,
    body: PickerList,
  })

const told = (args: PickerArguments | void): PickerArguments => args ?? {}
