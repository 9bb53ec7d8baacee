import { of } from 'rxjs'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import type { Examples } from '../../gallery/examples'
import { LocationDetailsSkeleton } from './LocationDetailsSkeleton'
import { Location, LocationAddress } from './location'
import { StationCard } from './StationCard'

services.lazy(PartnersRepository, () => ({ watchActive: () => of([]) }) as unknown as PartnersRepository)

const address = new LocationAddress({ street: 'Lindenallee', house: '12', postalCode: '48155', city: 'Münster' })
const station = (name: string, status = 'O') => new Location({ locationId: 1, name, status, address })

export default {
  'Rows of stations': (
    <div style={{ display: 'grid', gap: 12 }}>
      <StationCard row="list" station={station('Ruvo Lindenallee')} distance={850} />
      <StationCard row="list" station={station('Ruvo Lindenallee', 'T')} distance={5200} />
      <StationCard row="search" station={station('Ruvo Lindenallee')} distance={Number.POSITIVE_INFINITY} payment />
      <StationCard row="platformSearch" station={station('Ruvo Lindenallee')} distance={5200} />
    </div>
  ),
  'Skeleton of a station': <LocationDetailsSkeleton />,
} satisfies Examples
