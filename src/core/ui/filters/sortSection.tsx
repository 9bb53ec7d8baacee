import type { DatabaseQuery } from '../../database/query'
import { type TextKey, t } from '../../translations/texts'
import { ExpandablePanel } from '../ExpandablePanel'
import { ChoiceRow } from '../fields/ChoiceRow'
import { tapsAbout } from '../screens/tapsAbout'
import styles from './FilterSection.module.css'
import type { ListFilterSection } from './listFilter'

interface SortOption {
  label: TextKey
  sort: NonNullable<DatabaseQuery['sort']>
}

const sortKey = ({ sort }: SortOption) => sort.map(([property, direction]) => `${property}_${direction}`).join(' ')

/** The order of a list; the first option holds until the member chooses. */
export function sortSection(name: string, title: TextKey, options: readonly SortOption[]): ListFilterSection {
  const choose = (chosen: SortOption): ListFilterSection => ({
    name,
    query: { sort: chosen.sort },
    reset: () => choose(options[0]!),
    view: (change) => (
      <ExpandablePanel title={t(title)} initiallyExpanded>
        <div role="radiogroup" aria-label={t(title)} className={styles.rows}>
          {options.map((option) => (
            <ChoiceRow
              key={option.label}
              mark="radio"
              name="sort_item_tap"
              selected={option === chosen}
              onClick={() => change(choose(option))}
              {...tapsAbout('Sort item', sortKey(option))}
            >
              {t(option.label)}
            </ChoiceRow>
          ))}
        </div>
      </ExpandablePanel>
    ),
  })
  return choose(options[0]!)
}
