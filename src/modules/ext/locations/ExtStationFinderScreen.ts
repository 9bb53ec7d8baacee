import { findStations } from '../../locations/findStations'
import { StationMapScreenModel } from '../../locations/stationMapModel'
import { stationMapScreen } from '../../locations/stationMapScreen'
import { stationSearch } from '../../locations/stationSearch'
import { extStationFilter } from './extStationFilter'

export class ExtStationFinderScreenModel extends StationMapScreenModel {
  constructor({ initialTab }: { initialTab?: 0 | 1 } = {}) {
    super(
      {
        words: 'ext.locations.list',
        view: { page: 'station_finder_screen', header: 'main_menu_locations_header' },
        tabs: ['map', 'list'],
        pins: { open: 'ext/location_pin_open', closed: 'ext/location_pin_closed' },
        pinTap: 'locations_marker_tap',
        row: 'list',
        find: findStations,
        chips: { itemType: 'LocationInlineFilter' },
        filter: extStationFilter,
        search: stationSearch,
      },
      initialTab,
    )
  }
}

export const ExtStationFinderScreen = stationMapScreen(
  'ext.locations.list',
  (args: { initialTab: 0 | 1 } | void) => new ExtStationFinderScreenModel(args ?? {}),
)
