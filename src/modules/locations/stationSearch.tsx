import { combineLatest, filter, from, map, startWith } from 'rxjs'
import { GeolocatorService } from '../../core/device/geolocator'
import { formatAddress } from '../../core/format/address'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { atLeastOne, bearing, TagsRepository } from '../../core/reference/tags'
import { services } from '../../core/services'
import type { TextKey } from '../../core/translations/texts'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import type { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { byDistance, type ExtLocationsSearchCircle, type NearbyStation } from './nearbyStations'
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
  const radius = await repository.maximumSearchRadius()
  if (stations.length || circle.radius >= radius) return stations
  return (await repository.fetchAround({ ...circle, radius }, { phrase })).stations
}

interface Answer {
  /** What the back end has found by its own rules, such as by house number. */
  ids: ReadonlySet<number>
  error?: unknown
}

/** The stations that the phone knows, and where he is who looks for one. */
const nearby = () =>
  combineLatest([
    services.get(LocationsRepository).watchKnown(),
    services.get(GeolocatorService).watchPermitted({ distanceFilter: 100 }),
  ])

/** Two in one street differ by their number. */
const label = ({ station: { name, address } }: NearbyStation) =>
  [name, address && formatAddress(address, { separator: ', ' })].filter(Boolean).join(', ')

const saysWhetherOneCanPay = ({ mobilePaymentEnabled, detailsLoaded }: Location) =>
  mobilePaymentEnabled !== null || detailsLoaded

/** Finds stations by name or address. `where` says where the member looks. */
export const stationSearch = (where: () => ExtLocationsSearchCircle | null): SearchSource<Result> => ({
  key: 'LocationsSearch',
  title: 'ext.locations.list.search.title',
  search(text) {
    const phrase = text.trim()
    const circle = phrase.length >= enough && where()
    const asked: Promise<Answer> = circle
      ? ask(circle, phrase).then(
          (stations) => ({ ids: new Set(stations.map(({ locationId }) => locationId)) }),
          (error: unknown) => ({ ids: new Set(), error }),
        )
      : Promise.resolve({ ids: new Set() })
    const payment = services.get(ParametersService).watch('MOBILE_PAYMENT_ENABLED_ATTRIBUTE')
    return combineLatest([nearby(), payment, from(asked).pipe(startWith(null))]).pipe(
      map(([[known, position], attribute, answer]) => {
        const found = known.filter((station) => answer?.ids.has(station.locationId) || fits(phrase)(station))
        // Whether there is one elsewhere, nobody could say.
        if (!found.length && answer?.error) throw answer.error
        const results = byDistance(found, position).map((one) =>
          offers(one.station, attribute) && saysWhetherOneCanPay(one.station)
            ? { ...one, payment: takesMobilePayment(one.station, attribute) }
            : one,
        )
        return { results, isDecided: answer !== null || found.length > 0 }
      }),
      filter(({ isDecided }) => isDecided),
      map(({ results }) => results),
    )
  },
  refresh: () => services.get(PartnersRepository).partners.refresh(),
  id: ({ station }) => station.locationId,
  label,
  open: ({ station }) => showStation(station.locationId),
  card: (found) => <StationCard {...found} row="search" />,
})

interface Known {
  title: TextKey
  row: StationRow
  open?: (id: number) => void
}

/** Finds stations that this phone knows, also by their tags. */
export const knownStationSearch = ({ title, row, open = showStation }: Known): SearchSource<NearbyStation> => ({
  key: 'LocationsSearch',
  title,
  tags: () => services.get(TagsRepository).watchTagsOf('L'),
  search(text, tags) {
    const bearers = atLeastOne(bearing(tags, { client: 'platform', path: '/locations' }, 'id'))
    return combineLatest([nearby(), bearers]).pipe(
      map(([[known, position], tagged]) =>
        byDistance(
          known.filter((station) => fits(text)(station) && (!tagged || tagged.has(station.locationId))),
          position,
        ),
      ),
    )
  },
  refresh: () =>
    Promise.all([
      services.get(PartnersRepository).partners.refresh(),
      services.get(LocationsRepository).refreshKnown(),
    ]),
  id: ({ station }) => station.locationId,
  label,
  open: ({ station }) => open(station.locationId),
  card: (found) => <StationCard {...found} row={row} open={() => open(found.station.locationId)} />,
})
