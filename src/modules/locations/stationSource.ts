import type { Observable } from 'rxjs'
import type { Position } from '../../core/device/geolocator'
import type { ItemResource, Resource } from '../../core/network/resource'
import type { Location } from './location'
import type { ExtLocationsSearchCircle } from './nearbyStations'

/** How a booking names the station where it was made. */
export interface StationReference {
  id?: number | null
  code?: string | null
  partnerCode?: string | null
}

/** What the back end says about a circle. */
export interface FoundStations {
  stations: readonly Location[]
  /** There are more. */
  isTruncated: boolean
}

/** How an edition comes by its stations. */
export interface StationSource {
  /** One with all that is known of it. */
  location: ItemResource<Location, number>
  /** Those with this code, one at most. */
  byCode: Resource<readonly Location[], StationReference>
  /** What can be searched without a word to the back end, among them stations that nobody uses any more. */
  watchKnown(): Observable<readonly Location[]>
  refreshKnown(): Promise<unknown>
  /** At least those around a place that are the nearest. */
  watchNearest(position: Position): Observable<readonly Location[]>
  refreshNearest(): Promise<unknown>
  fetchAround(circle: ExtLocationsSearchCircle, options: SearchOptions): Promise<FoundStations>
}

export interface SearchOptions {
  phrase?: string
  signal?: AbortSignal
}

/** What a look-up by code brings, among all stations. */
export const byReference = {
  key: ({ code, partnerCode }: StationReference) => `${code},${partnerCode ?? ''}`,
  holds: (station: Location, { code, partnerCode }: StationReference) =>
    station.code === code && (!partnerCode || station.partnerCode === partnerCode),
}
