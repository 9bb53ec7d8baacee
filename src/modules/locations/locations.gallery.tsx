import type { Examples } from '../../gallery/examples'
import { LocationDetailsSkeleton } from './LocationDetailsSkeleton'
import { Location, LocationAddress } from './location'
import { StationCard } from './StationCard'

const address = new LocationAddress({ street: 'Lindenallee', house: '12', postalCode: '48155', city: 'Münster' })
const station = (name: string, status = 'O') => new Location({ locationId: 1, name, status, address })

export default {
  'Rows of stations': (
    <div style={{ display: 'grid', gap: 12 }}>
      <StationCard station={station('Ruvo Lindenallee')} distance={850} />
      <StationCard station={station('Ruvo Lindenallee', 'T')} distance={5200} />
      <StationCard station={station('Ruvo Lindenallee')} distance={Number.POSITIVE_INFINITY} payment />
    </div>
  ),
  'Skeleton of a station': <LocationDetailsSkeleton />,
} satisfies Examples
