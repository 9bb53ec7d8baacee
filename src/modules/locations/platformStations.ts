import { watchStations } from './findStations'
import type { StationMapEdition } from './stationMapModel'

/** What the platform's screens with a map have in common. */
export const platformStations = {
  tabs: ['map', 'list', 'favorite'],
  pins: { open: 'locations/pin_default', closed: 'locations/pin_default' },
  find: watchStations,
  chips: { itemType: 'Location inline filter', forMapAlone: true, withPayment: true },
} as const satisfies Partial<StationMapEdition>
