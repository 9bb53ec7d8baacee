import { route, sheet } from '../../core/navigation/route'
import type { ListFilter, ListFilterSection } from '../../core/ui/filters/listFilter'
import type { Location } from './location'

export interface LocationDetectionArguments {
  progressText?: string
  foundText?: string
  notFoundText?: string
  /** Offers the list of stations when none is near. */
  showChooseButton?: boolean
}

export const mainMenuLocations = route('mainMenuLocations')
export const stationFinder = route<{ initialTab: 0 | 1 } | void>('stationFinder')
/** Answers as `filter` does. */
export const locationsFilter = route<{ filter: ListFilter }, readonly ListFilterSection[]>('locationsFilter', {
  key: 'filter_screen',
})

// Each answers the station.
export const locationDetection = route<LocationDetectionArguments, Location>('locationDetection')
export const locationChoose = route<void, Location>('locationChoose')
export const locationScanner = route<void, Location>('locationScanner')

/** With `choose`, the member can take this station: then it answers true. */
export const locationDetails = sheet<{ locationId: number; openExpanded?: boolean; choose?: boolean }, boolean>(
  'locationDetails',
)
export const extLocationsMapLegend = sheet('extLocationsMapLegend')
