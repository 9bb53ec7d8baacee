import { watchStations } from './findStations'
import { stationFilter } from './stationFilter'
import { StationMapScreenModel } from './stationMapModel'
import { stationMapScreen } from './stationMapScreen'
import { knownStationSearch } from './stationSearch'

export class MainMenuLocationsScreenModel extends StationMapScreenModel {
  constructor({ initialTab }: { initialTab?: 0 | 1 } = {}) {
    super(
      {
        words: 'locations.list',
        view: { page: 'main_menu_locations_screen', header: 'main_menu_locations_header' },
        tabs: ['map', 'list', 'favorite'],
        pins: { open: 'locations/pin_default', closed: 'locations/pin_default' },
        pinTap: 'locations_marker_tap',
        row: 'platformList',
        find: watchStations,
        chipsForMapAlone: true,
        hasPaymentChip: true,
        filter: stationFilter('MainMenuLocationsFilter', 'locations.list.filters', 'Locations'),
        search: () => knownStationSearch({ title: 'locations.list.search.title', row: 'platformSearch' }),
      },
      initialTab,
    )
  }
}

export const MainMenuLocationsScreen = stationMapScreen(
  'locations.list',
  (args: { initialTab: 0 | 1 } | void) => new MainMenuLocationsScreenModel(args ?? {}),
)
