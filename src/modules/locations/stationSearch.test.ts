import { BehaviorSubject, filter, firstValueFrom, of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { GeolocatorService } from '../../core/device/geolocator'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { stationSearch } from './stationSearch'
import type { FoundStations } from './stationSource'

const station = (locationId: number, helperSearch: string) => new Location({ locationId, helperSearch })
const known = new BehaviorSubject<readonly Location[]>([])
const fetchAround = vi.fn<(circle: { radius: number }) => Promise<FoundStations>>()

beforeEach(() => {
  known.next([station(1, 'ruvo porz koln frankfurter straße')])
  services.lazy(GeolocatorService, () => ({ watchPermitted: () => of(null) }) as never)
  services.lazy(ParametersService, () => ({ watch: () => of('Service_MP_16') }) as never)
  const repository = { fetchAround, watchKnown: () => known, maximumSearchRadius: async () => 50_000 }
  services.lazy(LocationsRepository, () => repository as never)
})

test('what the back end finds counts, though the text doesn’t stand in it word for word; what the phone knows comes at once', async () => {
  const { search } = stationSearch(() => ({ latitude: 51, longitude: 7, radius: 1000 }))
  const found = async (text: string) => {
    const [first] = await firstValueFrom(search(text, []).pipe(filter(({ length }) => length > 0)))
    return first?.station.locationId
  }
  const away = station(2, 'ruvo hauptstraße bonn')
  fetchAround.mockImplementation(async ({ radius }) => {
    // It is not where he looks.
    if (radius > 1000) known.next([...known.value, away])
    return { stations: radius > 1000 ? [away] : [], isTruncated: false }
  })
  expect(await found('Hauptstrasse 12')).toBe(2)
  fetchAround.mockImplementation(() => new Promise(() => {}))
  expect(await found('Porz')).toBe(1)
})
