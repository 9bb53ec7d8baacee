import { useEffect, useEffectEvent, useState } from 'react'
import { skip } from 'rxjs'
import { type TextKey, t } from '../../translations/texts'
import { ExpandablePanel } from '../ExpandablePanel'
import { DateRangeDropdown } from '../fields/DateRangeDropdown'
import { DateRange, type Period } from '../fields/dateRange'
import styles from './FilterSection.module.css'
import type { ListFilterSection } from './listFilter'

/** The days that a list shows, by the date of its records. */
export function dateSection(name: string, title: TextKey): ListFilterSection {
  const choose = (period: Period): ListFilterSection => ({
    name,
    // "Today" is another day tomorrow.
    get query() {
      const dates = new DateRange(period).dates
      if (!dates) return undefined
      return {
        filter: { type: 'between', property: 'date', value: dates.from, upper: dates.to, includeUpper: true } as const,
      }
    },
    reset: () => choose({ type: 'none' }),
    view: (change) => (
      <ExpandablePanel title={t(title)} initiallyExpanded>
        <PeriodChoice period={period} change={(next) => change(choose(next))} />
      </ExpandablePanel>
    ),
  })
  return choose({ type: 'none' })
}

function PeriodChoice({ period, change }: { period: Period; change: (period: Period) => void }) {
  const [range] = useState(() => new DateRange(period))
  const changed = useEffectEvent(() => change(range.period))
  useEffect(() => {
    const watching = range.changes.pipe(skip(1)).subscribe(() => changed())
    return () => watching.unsubscribe()
  }, [range])
  return (
    <div className={styles.rows}>
      <DateRangeDropdown range={range} />
    </div>
  )
}
