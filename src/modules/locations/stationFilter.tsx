import { useState } from 'react'
import { and, anyOf, type DatabaseFilter, embedded, equalTo, or } from '../../core/database/query'
import { formatDistance } from '../../core/format/distance'
import { units } from '../../core/format/units'
import { isPlatformSince } from '../../core/network/endpoints'
import { attributeOptions, partnerOptions, tagOptions } from '../../core/reference/filterOptions'
import { bearing } from '../../core/reference/tags'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { ExpandablePanel } from '../../core/ui/ExpandablePanel'
import { type Range, RangeSlider } from '../../core/ui/fields/Slider'
import type { ListFilter, ListFilterSection } from '../../core/ui/filters/listFilter'
import { optionsSection } from '../../core/ui/filters/optionsSection'
import { sortSection } from '../../core/ui/filters/sortSection'
import { LocationsRepository } from './locationsRepository'
import styles from './stationFilter.module.css'

const anywhere: Range = { start: null, end: null }

/** A station that has all of them. */
export const withAll = (codes: readonly string[]): DatabaseFilter =>
  and(
    ...codes.map((code) =>
      embedded('attributes', and(equalTo('code', code), or(equalTo('value', '1'), equalTo('value', 'true')))),
    ),
  )

/** In the unit of the slider. */
const unit = () => (units.imperial ? 1000 / 0.621371 : 1000)
const most = (radius: number) => Math.min(100, Math.max(1, Math.floor(radius / unit())))

/** How far a station may be from where the member looks; `radius` is how far anybody can look, in metres. */
export function distanceSection(name: string, title: TextKey, radius: number, range = anywhere): ListFilterSection {
  const metres = (end: number | null) => (end === null ? null : end * unit())
  // Also the whole range is one: the map may show less.
  const isOpen = range.start === null && range.end === null
  return {
    name,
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
    reset: () => distanceSection(name, title, radius),
    view: (change) => (
      <Distance
        title={t(title)}
        range={range}
        max={most(radius)}
        change={(next) => change(distanceSection(name, title, radius, next))}
      />
    ),
  }
}

interface DistanceProps {
  title: string
  range: Range
  max: number
  change: (range: Range) => void
}

function Distance({ title, range, max, change }: DistanceProps) {
  const [moved, setMoved] = useState(range)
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
          say={text}
          onChange={setMoved}
          onRelease={change}
        />
      </div>
    </ExpandablePanel>
  )
}

/** How far away the member wants them at most, in metres; nothing while it doesn't matter. */
export function farthest(sections: readonly ListFilterSection[]) {
  for (const { query } of sections)
    if (query?.filter?.type === 'between' && query.filter.property === 'helperDistance')
      return query.filter.upper as number
}

const stations = () => services.get(LocationsRepository).watchKnown()

/** The platform's own: what occurs among the stations, their order too. */
export const stationFilter =
  (name: string, words: 'locations.list.filters' | 'locations.choose.filters', sections: string) =>
  (_radius: number, count: ListFilter['count']): ListFilter => ({
    name,
    sections: [
      sortSection(`${sections}Sorts`, `${words}.sorts.title`, [
        {
          label: `${words}.sorts.distance_asc`,
          sort: [
            ['helperDistance', 'asc'],
            ['name', 'asc'],
          ],
        },
        { label: `${words}.sorts.name_asc`, sort: [['name', 'asc']] },
        { label: `${words}.sorts.name_desc`, sort: [['name', 'desc']] },
      ]),
      distanceSection(`${sections}DistanceFilter`, `${words}.distance.title`, Number.POSITIVE_INFINITY),
      optionsSection({
        name: `${sections}ServiceFilter`,
        title: `${words}.service.title`,
        property: withAll,
        options: () => attributeOptions('SERVICE', stations()),
      }),
      optionsSection({
        name: `${sections}FuelTypeFilter`,
        title: `${words}.fuel_type.title`,
        property: withAll,
        options: () => attributeOptions('FUEL', stations()),
      }),
      optionsSection({
        name: `${sections}PartnerFilter`,
        title: `${words}.partner.title`,
        property: 'partnerCode',
        options: () => partnerOptions(stations(), ({ partnerCode }) => partnerCode),
      }),
      ...(isPlatformSince('5.12.2')
        ? [
            optionsSection({
              name: 'LocationsTagFilter',
              title: `${words}.tag.title`,
              property: (ids) => anyOf('locationId', ids.map(Number)),
              options: () => tagOptions('L'),
              // Only the back end knows which station bears which.
              valuesOf: async (tags) => {
                const found = await bearing(
                  tags.map((code) => ({ code })),
                  { client: 'platform', path: '/locations' },
                  'id',
                )
                return [...(found ?? [])].map(String)
              },
            }),
          ]
        : []),
    ],
    count,
  })
