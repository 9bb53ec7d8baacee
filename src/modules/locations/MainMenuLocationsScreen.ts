import { platformStations } from './platformStations'
import { stationFilter } from './stationFilter'
import { StationMapScreenModel } from './stationMapModel'
import { stationMapScreen } from './stationMapScreen'
import { knownStationSearch } from './stationSearch'

export class MainMenuLocationsScreenModel extends StationMapScreenModel {
  constructor({ initialTab }: { initialTab?: 0 | 1 } = {}) {
    super(
      {
        ...platformStations,
        words: 'locations.list',
        view: { page: 'main_menu_locations_screen', header: 'main_menu_locations_header' },
        pinTap: 'locations_marker_tap',
        row: 'platformList',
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
