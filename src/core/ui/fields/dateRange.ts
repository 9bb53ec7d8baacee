import { combineLatest, map } from 'rxjs'
import { endOfDay, startOfDay } from '../../format/dates'
import { Field } from './field'
import { FieldValidator } from './fieldValidator'

/** How many days ago each begins and ends. */
const days = {
  none: null,
  today: [0, 0],
  yesterday: [1, 1],
  last30Days: [30, 0],
  last60Days: [60, 0],
  last90Days: [90, 0],
  lastYear: [365, 0],
  custom: [0, 0],
} as const

export type DateRangeFilterType = keyof typeof days
export const dateRangeTypes = Object.keys(days) as DateRangeFilterType[]

/** What the member has chosen; the days count for a custom one. */
export interface Period {
  type: DateRangeFilterType
  from?: Date | null
  to?: Date | null
}

/** A period to look at, both ends included: one of the usual ones, or from one day to another. */
export class DateRange {
  readonly type: Field<DateRangeFilterType>
  readonly from: Field<Date | null>
  readonly to: Field<Date | null>
  /** The period now, and each one after it; null while there is none. */
  readonly changes

  constructor({ type, from: first = new Date(), to: last = new Date() }: Period) {
    this.type = new Field(type)
    this.from = new Field(first, new FieldValidator())
    this.to = new Field(last, new FieldValidator())
    // The day that was chosen last counts.
    const { from, to } = this
    from.changes.subscribe((first) => {
      if (first && to.value && to.value < first) to.value = first
    })
    to.changes.subscribe((last) => {
      if (last && from.value && from.value > last) from.value = last
    })
    this.changes = combineLatest([this.type.changes, from.changes, to.changes]).pipe(map(() => this.dates))
  }

  get period(): Period {
    return { type: this.type.value, from: this.from.value, to: this.to.value }
  }

  get dates() {
    const type = this.type.value
    const [first, last] = days[type] ?? []
    if (first === undefined || last === undefined) return null
    const custom = type === 'custom'
    return {
      from: startOfDay((custom && this.from.value) || daysAgo(first)),
      to: endOfDay((custom && this.to.value) || daysAgo(last)),
    }
  }
}

function daysAgo(count: number) {
  const day = new Date()
  day.setDate(day.getDate() - count)
  return day
}
