import { combineLatest, filter, from, map, of, startWith, switchMap } from 'rxjs'
import { GeolocatorService } from '../../core/device/geolocator'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { bearing, TagsRepository } from '../../core/reference/tags'
import { services } from '../../core/services'
import type { TextKey } from '../../core/translations/texts'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import { type ExtLocationsSearchCircle, LocationsRepository, type NearbyStation } from './locationsRepository'
import { StationCard, type StationRow, showStation } from './StationCard'
import { offers, takesMobilePayment } from './stationFacts'

interface Result extends NearbyStation {
  payment?: boolean
}

/** A shorter text fits too much to ask the back end. */
const enough = 3

/** Where he looks first; what isn't there he means elsewhere. */
async function ask(circle: ExtLocationsSearchCircle, phrase: string) {
  const repository = services.get(LocationsRepository)
  const { stations } = await repository.fetchAround(circle, { phrase })
  if (!stations.length)
    await repository.fetchAround({ ...circle, radius: await repository.maximumSearchRadius() }, { phrase })
}

/** Finds stations by name or address. `where` says where the member looks. */
export const stationSearch = (where: () => ExtLocationsSearchCircle | null): SearchSource<Result> => ({
  key: 'LocationsSearch',
  title: 'ext.locations.list.search.title',
  search(text) {
    const repository = services.get(LocationsRepository)
    const phrase = text.trim()
    const circle = phrase.length >= enough && where()
    // What the back end finds joins what the phone knows.
    const asked = circle
      ? from(
          ask(circle, phrase).then(
            () => null,
            (error: unknown) => ({ error }),
          ),
        )
      : of(null)
    const known = services
      .get(GeolocatorService)
      .watchPermitted({ distanceFilter: 100 })
      .pipe(
        switchMap((position) => repository.watchKnown(position)),
        map((all) => all.filter(({ station }) => fits(phrase)(station))),
      )
    const payment = services.get(ParametersService).watch('MOBILE_PAYMENT_ENABLED_ATTRIBUTE')
    return combineLatest([known, payment, asked.pipe(startWith(undefined))]).pipe(
      filter(([found, , failure]) => failure !== undefined || found.length > 0),
      map(([found, attribute, failure]) => {
        // Whether there is one elsewhere, nobody could say.
        if (!found.length && failure) throw failure.error
        return found.map((nearby) =>
          offers(nearby.station, attribute)
            ? { ...nearby, payment: takesMobilePayment(nearby.station, attribute) }
            : nearby,
        )
      }),
    )
  },
  refresh: () => services.get(PartnersRepository).partners.refresh(),
  id: ({ station }) => station.locationId,
  label: ({ station: { name, address } }) => [name, address?.city].filter(Boolean).join(', '),
  open: ({ station }) => showStation(station.locationId),
  card: (found) => <StationCard {...found} row="search" />,
})

interface Known {
  title: TextKey
  row: StationRow
}

/** Finds stations that this phone knows, also by their tags. */
export const knownStationSearch = ({ title, row }: Known): SearchSource<NearbyStation> => ({
  key: 'LocationsSearch',
  title,
  tags: () => services.get(TagsRepository).watchTagsOf('L'),
  search(text, tags) {
    const known = services
      .get(GeolocatorService)
      .watchPermitted({ distanceFilter: 100 })
      .pipe(switchMap((position) => services.get(LocationsRepository).watchKnown(position)))
    return combineLatest([known, bearing(tags, { client: 'platform', path: '/locations' }, 'id')]).pipe(
      map(([all, tagged]) =>
        all.filter(({ station }) => fits(text)(station) && (!tagged || tagged.has(station.locationId))),
      ),
    )
  },
  refresh: () => services.get(PartnersRepository).partners.refresh(),
  id: ({ station }) => station.locationId,
  label: ({ station }) => station.name ?? '',
  open: ({ station }) => showStation(station.locationId),
  card: (found) => <StationCard {...found} row={row} />,
})
