import { useState } from 'react'
import { and, type DatabaseFilter, embedded, equalTo, or } from '../../core/database/query'
import { formatDistance } from '../../core/format/distance'
import { units } from '../../core/format/units'
import { allAttributeOptions } from '../../core/reference/filterOptions'
import { t } from '../../core/translations/texts'
import { ExpandablePanel } from '../../core/ui/ExpandablePanel'
import { type Range, RangeSlider } from '../../core/ui/fields/Slider'
import type { ListFilter, ListFilterSection } from '../../core/ui/filters/listFilter'
import { optionsSection } from '../../core/ui/filters/optionsSection'
import styles from './stationFilter.module.css'

const distanceName = 'LocationsDistanceFilter'
const anywhere: Range = { start: null, end: null }

/** A station that has all of them. */
const withAll = (codes: readonly string[]): DatabaseFilter =>
  and(
    ...codes.map((code) =>
      embedded('attributes', and(equalTo('code', code), or(equalTo('value', '1'), equalTo('value', 'true')))),
    ),
  )

/** In the unit of the slider. */
const unit = () => (units.imperial ? 1000 / 0.621371 : 1000)
const most = (radius: number) => Math.min(100, Math.max(1, Math.floor(radius / unit())))

/** How far a station may be from where the member looks; `radius` is the back end's own limit, in metres. */
function distanceSection(radius: number, range: Range = anywhere): ListFilterSection {
  const metres = (end: number | null) => (end === null ? null : end * unit())
  const isOpen = (range.start ?? 0) === 0 && (range.end ?? most(radius)) === most(radius)
  return {
    name: distanceName,
    query: isOpen
      ? undefined
      : {
          filter: {
            type: 'between',
            property: 'helperDistance',
            value: metres(range.start),
            upper: metres(range.end),
            includeUpper: true,
          },
        },
    reset: () => distanceSection(radius),
    view: (change) => (
      <Distance range={range} max={most(radius)} change={(next) => change(distanceSection(radius, next))} />
    ),
  }
}

function Distance({ range, max, change }: { range: Range; max: number; change: (range: Range) => void }) {
  const [moved, setMoved] = useState(range)
  const title = t('ext.locations.list.filters.distance.title')
  const text = (end: number | null) => (end === null ? t('core.filters.range.empty') : formatDistance(end * unit()))
  return (
    <ExpandablePanel title={title} initiallyExpanded>
      <div className={styles.distance}>
        <p>
          <span>
            {t('core.filters.range.from')} <b>{text(moved.start)}</b>
          </span>
          <span>
            {t('core.filters.range.to')} <b>{text(moved.end)}</b>
          </span>
        </p>
        <RangeSlider
          label={title}
          name="range_slider"
          min={0}
          max={max}
          value={moved}
          onChange={setMoved}
          onRelease={change}
        />
      </div>
    </ExpandablePanel>
  )
}

/** How far away the member wants them at most, in metres; nothing while it doesn't matter. */
export function farthest(sections: readonly ListFilterSection[]) {
  const filter = sections.find(({ name }) => name === distanceName)?.query?.filter
  return filter?.type === 'between' ? (filter.upper as number) : undefined
}

/** Narrows the stations on the map and in the list. */
export const stationFilter = (radius: number, count: ListFilter['count']): ListFilter => ({
  name: 'MainMenuLocationsFilter',
  sections: [
    distanceSection(radius),
    optionsSection({
      name: 'LocationsFuelTypeFilter',
      title: 'ext.locations.list.filters.fuel_type.title',
      property: withAll,
      options: () => allAttributeOptions('Fuel'),
    }),
    optionsSection({
      name: 'LocationsServiceFilter',
      title: 'ext.locations.list.filters.service.title',
      property: withAll,
      options: () => allAttributeOptions('Service'),
    }),
  ],
  count,
})
