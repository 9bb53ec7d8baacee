import { combineLatest, map, type Observable } from 'rxjs'
import { compareNames } from '../../core/database/byName'
import { distanceBetween, type Position } from '../../core/device/geolocator'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import type { Location } from './location'
import { placeOf } from './stationFacts'

export interface ExtLocationsSearchCircle extends Position {
  /** In metres. */
  radius: number
}

export interface NearbyStation {
  station: Location
  /** In metres; infinite where nobody knows. */
  distance: number
}

export function distanceTo(station: Location, from: Position) {
  const place = placeOf(station)
  return place ? distanceBetween(from, place) : Number.POSITIVE_INFINITY
}

/** With how far each is, the nearest first; by name where nobody knows how near. */
export const byDistance = (stations: readonly Location[], from: Position | null): readonly NearbyStation[] =>
  stations
    .map((station) => ({ station, distance: from ? distanceTo(station, from) : Number.POSITIVE_INFINITY }))
    .toSorted(
      (a, b) =>
        // Two infinite ones have no difference.
        (a.distance === b.distance ? 0 : a.distance - b.distance) || compareNames(a.station.name, b.station.name),
    )

export const isKept = ({ status }: Location) => status !== 'C'

/** Those of active partners that haven't been given up. */
export const inUse = (stations: Observable<readonly Location[]>) =>
  combineLatest([stations, services.get(PartnersRepository).watchActive()]).pipe(
    map(([all, partners]) => {
      const codes = new Set(partners.map(({ code }) => code))
      return all.filter((station) => isKept(station) && codes.has(station.partnerCode ?? ''))
    }),
  )
