import { useEffect, useEffectEvent, useState } from 'react'
import { map } from 'rxjs'
import { advertisedFirst } from '../../core/database/query'
import { parseInteger } from '../../core/format/numbers'
import { isPlatformSince } from '../../core/network/endpoints'
import { partnerOptions, tagOptions } from '../../core/reference/filterOptions'
import { services } from '../../core/services'
import { Field } from '../../core/ui/fields/field'
import type { ListFilter, ListFilterSection } from '../../core/ui/filters/listFilter'
import { optionsSection } from '../../core/ui/filters/optionsSection'
import { sortSection } from '../../core/ui/filters/sortSection'
import { PointsRangeSection } from './PointsRangeSection'
import type { Reward, RewardPricePlan } from './reward'
import { RewardsRepository } from './rewardsRepository'

interface Range {
  start: number | null
  end: number | null
}

const anyPrice: Range = { start: null, end: null }
const repository = () => services.get(RewardsRepository)

/** What a unit costs in points, at a price that can be paid here. */
export function pointsSection(range: Range): ListFilterSection {
  const { start, end } = range
  const fits = ({ points }: RewardPricePlan) =>
    points !== null && points >= (start ?? 0) && points <= (end ?? Number.POSITIVE_INFINITY)
  return {
    name: 'RewardsPointsFilter',
    query:
      start === null && end === null
        ? undefined
        : {
            where: ({ availablePricePlans }: Reward) => availablePricePlans.some(fits),
            description: `${start}-${end}`,
          },
    reset: () => pointsSection(anyPrice),
    view: (change) => <PointsRange range={range} change={(next) => change(pointsSection(next))} />,
  }
}

const asText = (points: number | null) => (points === null ? '' : String(points))

function PointsRange({ range, change }: { range: Range; change: (range: Range) => void }) {
  const [{ start, end }] = useState(() => ({
    start: new Field(asText(range.start)),
    end: new Field(asText(range.end)),
  }))
  const [max, setMax] = useState(0)
  const changed = useEffectEvent(() => change({ start: parseInteger(start.value), end: parseInteger(end.value) }))
  useEffect(() => {
    const dearest = repository()
      .watchOffered()
      .pipe(
        map((all) => Math.max(0, ...all.flatMap((one) => one.availablePricePlans.map(({ points }) => points ?? 0)))),
      )
      .subscribe({ next: setMax, error: () => undefined })
    const ends = [start.subscribe(changed), end.subscribe(changed)]
    return () => {
      dearest.unsubscribe()
      for (const stop of ends) stop()
    }
  }, [start, end])
  return <PointsRangeSection start={start} end={end} max={max} />
}

/** Narrows and sorts the catalogue. */
export const rewardsFilter = (): ListFilter => ({
  name: 'RewardsFilter',
  sections: [
    sortSection('RewardsSorts', 'rewards.list.filters.sorts.title', [
      { label: 'rewards.list.filters.sorts.defaults', sort: advertisedFirst },
      { label: 'rewards.list.filters.sorts.name_asc', sort: [['name', 'asc']] },
      { label: 'rewards.list.filters.sorts.name_desc', sort: [['name', 'desc']] },
    ]),
    pointsSection(anyPrice),
    optionsSection({
      name: 'RewardsPartnerFilter',
      title: 'rewards.list.filters.partner.title',
      property: 'partner',
      options: () => partnerOptions(repository().watchOffered(), ({ partner }) => partner),
    }),
    ...(isPlatformSince('5.12.2')
      ? [
          optionsSection({
            name: 'RewardsTagFilter',
            title: 'rewards.list.filters.tag.title',
            property: 'code',
            options: () => tagOptions('R'),
            // Only the back end knows which reward bears which.
            valuesOf: async (tags) =>
              [...((await repository().codesBearing(tags.map((code) => ({ code })))) ?? [])].map(String),
          }),
        ]
      : []),
  ],
  count: (query) => repository().countOffered(query),
})
