import { useEffect, useEffectEvent, useState } from 'react'
import type { Observable } from 'rxjs'
import { anyOf, type DatabaseFilter } from '../../database/query'
import { logger } from '../../device/logger'
import { showErrorDialog } from '../../dialogs/dialogs'
import type { FilterOption } from '../../reference/filterOptions'
import { type TextKey, t } from '../../translations/texts'
import { ExpandablePanel } from '../ExpandablePanel'
import { ChoiceRow } from '../fields/ChoiceRow'
import { PickerSkeleton } from '../pickers/PickerSkeleton'
import { tapsAbout } from '../screens/tapsAbout'
import styles from './FilterSection.module.css'
import type { ListFilterSection } from './listFilter'

const log = logger('ListFilter')

interface Section {
  name: string
  title: TextKey
  /** Of the records, which is one of the options' values; or what else a choice of them asks for. */
  property: string | ((chosen: readonly string[]) => DatabaseFilter)
  options: () => Observable<readonly FilterOption[]>
  /** Where the records know nothing of the options: what the property then is. */
  valuesOf?: (chosen: readonly string[]) => Promise<readonly string[]>
}

/** Some of the kinds that a list holds; all of them until the member chooses. */
export function optionsSection({ name, title, property, options, valuesOf }: Section): ListFilterSection {
  const choose = (chosen: readonly string[], values = chosen): ListFilterSection => ({
    name,
    query: chosen.length
      ? { filter: typeof property === 'string' ? anyOf(property, values) : property(values) }
      : undefined,
    reset: () => choose([]),
    view: (change) => (
      <Options
        title={t(title)}
        options={options}
        chosen={chosen}
        change={async (next) => change(choose(next, next.length ? await valuesOf?.(next) : next))}
      />
    ),
  })
  return choose([])
}

interface Props {
  title: string
  options: Section['options']
  chosen: readonly string[]
  change: (chosen: readonly string[]) => Promise<void>
}

function Options({ title, options, chosen, change }: Props) {
  const [found, setFound] = useState<readonly FilterOption[] | null>(null)
  /** What he has tapped, while it is looked up. */
  const [wanted, setWanted] = useState<readonly string[] | null>(null)
  const shown = wanted ?? chosen
  const toggle = (value: string) => {
    const next = shown.includes(value) ? shown.filter((one) => one !== value) : [...shown, value]
    setWanted(next)
    change(next)
      .catch(showErrorDialog)
      .finally(() => setWanted((now) => (now === next ? null : now)))
  }
  const watch = useEffectEvent(() =>
    options().subscribe({
      next: setFound,
      error(error) {
        log.warning(`No options for ${title}: ${error}`)
        setFound((known) => known ?? [])
      },
    }),
  )
  useEffect(() => {
    const watching = watch()
    return () => watching.unsubscribe()
  }, [])
  if (!found)
    return (
      <ExpandablePanel title={title} initiallyExpanded>
        <div aria-busy="true" className={styles.rows}>
          <PickerSkeleton />
        </div>
      </ExpandablePanel>
    )
  if (!found.length) return null
  return (
    <ExpandablePanel title={title} initiallyExpanded>
      <fieldset aria-label={title} className={styles.rows}>
        {found.map(({ value, label }) => (
          <ChoiceRow
            key={value}
            mark="box"
            name="filter_item_tap"
            selected={shown.includes(value)}
            onClick={() => toggle(value)}
            {...tapsAbout('Filter list item', value)}
          >
            {label}
          </ChoiceRow>
        ))}
      </fieldset>
    </ExpandablePanel>
  )
}
