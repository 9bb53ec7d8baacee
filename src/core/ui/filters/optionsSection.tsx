import { useEffect, useEffectEvent, useState } from 'react'
import type { Observable } from 'rxjs'
import { anyOf } from '../../database/query'
import { logger } from '../../device/logger'
import type { FilterOption } from '../../reference/filterOptions'
import { type TextKey, t } from '../../translations/texts'
import { ExpandablePanel } from '../ExpandablePanel'
import { ChoiceRow } from '../fields/ChoiceRow'
import { tapsAbout } from '../screens/tapsAbout'
import styles from './FilterSection.module.css'
import type { ListFilterSection } from './listFilter'

const log = logger('ListFilter')

interface Section {
  name: string
  title: TextKey
  /** Of the records, which is one of the options' values. */
  property: string
  options: () => Observable<readonly FilterOption[]>
}

/** Some of the kinds that a list holds; all of them until the member chooses. */
export function optionsSection({ name, title, property, options }: Section): ListFilterSection {
  const choose = (chosen: readonly string[]): ListFilterSection => ({
    name,
    query: chosen.length ? { filter: anyOf(property, chosen) } : undefined,
    reset: () => choose([]),
    view: (change) => (
      <Options title={t(title)} options={options} chosen={chosen} change={(next) => change(choose(next))} />
    ),
  })
  return choose([])
}

interface Props {
  title: string
  options: Section['options']
  chosen: readonly string[]
  change: (chosen: readonly string[]) => void
}

function Options({ title, options, chosen, change }: Props) {
  const [found, setFound] = useState<readonly FilterOption[]>([])
  const watch = useEffectEvent(() =>
    options().subscribe({ next: setFound, error: (error) => log.warning(`No options for ${title}: ${error}`) }),
  )
  useEffect(() => {
    const watching = watch()
    return () => watching.unsubscribe()
  }, [])
  if (!found.length) return null
  return (
    <ExpandablePanel title={title} initiallyExpanded>
      <fieldset aria-label={title} className={styles.rows}>
        {found.map(({ value, label }) => (
          <ChoiceRow
            key={value}
            mark="box"
            name="filter_item_tap"
            selected={chosen.includes(value)}
            onClick={() => change(chosen.includes(value) ? chosen.filter((one) => one !== value) : [...chosen, value])}
            {...tapsAbout('Filter list item', value)}
          >
            {label}
          </ChoiceRow>
        ))}
      </fieldset>
    </ExpandablePanel>
  )
}
