import type { Examples } from '../../gallery/examples'
import { StampCard, StampCardSkeleton } from './StampCard'
import { StampDetailsSkeleton } from './StampDetailsSkeleton'
import { Stamp, StampTick } from './stamp'

const coffee = new Stamp({
  code: 'COFFEE',
  currentValueText: 'Noch 3 bis zum Gratiskaffee',
  currentValue: 7,
  maxValue: 10,
  ticks: [new StampTick({ value: 5, text: 'Keks' }), new StampTick({ value: 10, text: 'Gratis' })],
})

export default {
  'Card of stamps': <StampCard stamp={coffee} place="list" />,
  'Card of stamps, long, in its last row': (
    <StampCard
      stamp={new Stamp({ ...coffee, currentValue: 9, maxValue: 12, currentValueText: null, name: 'Waschpass' })}
      place="list"
    />
  ),
  'Card without stamps': <StampCard stamp={new Stamp({ code: 'EMPTY', name: 'Kaffeepass' })} place="home" />,
  'Skeleton of a card of stamps': <StampCardSkeleton />,
  'Skeleton of the details of stamps': <StampDetailsSkeleton />,
} satisfies Examples
