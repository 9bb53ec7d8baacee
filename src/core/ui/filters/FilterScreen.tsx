import { BehaviorSubject, from, of, switchMap } from 'rxjs'
import { t } from '../../translations/texts'
import { Button } from '../Button'
import { PageBody } from '../screens/PageBody'
import { defineScreen } from '../screens/screen'
import { VyrScreenModel } from '../screens/screenModel'
import type { Close } from '../screens/sheet'
import { messagesAbout, tapsAbout } from '../screens/tapsAbout'
import { useViewKey } from '../viewKey'
import styles from './FilterScreen.module.css'
import { filterQuery, type ListFilter, type ListFilterSection } from './listFilter'

class FilterScreenModel extends VyrScreenModel {
  /** How many things the list would then have; null where nobody can tell. */
  count: number | null = null
  /** Counts how often all was reset: the sections then begin anew. */
  resets = 0
  readonly #filter: ListFilter
  readonly #sections: BehaviorSubject<readonly ListFilterSection[]>

  constructor(
    { filter }: { filter: ListFilter },
    readonly close: Close<readonly ListFilterSection[]>,
  ) {
    super()
    this.#filter = filter
    this.#sections = new BehaviorSubject(filter.sections)
  }

  override load() {
    const { baseQuery, count } = this.#filter
    const counting = this.#sections
      .pipe(
        switchMap((sections) =>
          count ? from(count(filterQuery({ baseQuery, sections }), sections).catch(() => null)) : of(null),
        ),
      )
      .subscribe((found) => {
        this.count = found
        this.changed()
      })
    this.own(() => counting.unsubscribe())
  }

  override get analyticsItem() {
    return { type: 'Filter', value: this.#filter.name }
  }

  get sections() {
    return this.#sections.value
  }

  change(section: ListFilterSection) {
    this.#show(this.sections.map((one) => (one.name === section.name ? section : one)))
  }

  reset() {
    this.resets++
    this.#show(this.sections.map((section) => section.reset()))
  }

  #show(sections: readonly ListFilterSection[]) {
    this.#sections.next(sections)
    this.changed()
  }
}

const ResetButton = ({ model }: { model: FilterScreenModel }) => (
  <Button look="text" name="reset_button" className={styles.reset} onClick={() => model.reset()}>
    {t('core.filters.reset')}
  </Button>
)

const Sections = ({ model }: { model: FilterScreenModel }) => (
  <PageBody data-key={useViewKey('list')}>
    {model.sections.map((section) => (
      <div
        key={`${section.name} ${model.resets}`}
        className={styles.section}
        {...tapsAbout('Filter item', section.name)}
        {...messagesAbout('Filter item', section.name)}
      >
        {section.view((changed) => model.change(changed))}
      </div>
    ))}
  </PageBody>
)

const ApplyButton = ({ model }: { model: FilterScreenModel }) => (
  <Button name="filter_button" data-key={useViewKey('action_button')} onClick={() => model.close(model.sections)}>
    {t('core.filters.action')}
    {model.count !== null && ` (${model.count})`}
  </Button>
)

/** Narrows and sorts a list, whatever it holds. */
export const FilterScreen = defineScreen({
  model: (args: { filter: ListFilter }, close: Close<readonly ListFilterSection[]>) =>
    new FilterScreenModel(args, close),
  public: true,
  title: 'core.filters.title',
  actions: ResetButton,
  body: Sections,
  panel: ApplyButton,
})
