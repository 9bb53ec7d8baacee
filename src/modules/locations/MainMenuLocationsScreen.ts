import { stationFilter } from './stationFilter'
import { StationMapScreenModel } from './stationMapModel'
import { stationMapScreen } from './stationMapScreen'

export class MainMenuLocationsScreenModel extends StationMapScreenModel {
  constructor({ initialTab }: { initialTab?: 0 | 1 } = {}) {
    super(
      {
        words: 'locations.list',
        tabs: ['map', 'list', 'favorite'],
        pins: { open: 'locations/pin_default', closed: 'locations/pin_default' },
        taps: 'locations',
        filter: stationFilter('MainMenuLocationsFilter', 'locations.list.filters'),
      },
      initialTab,
    )
  }
}

export const MainMenuLocationsScreen = stationMapScreen(
  'locations.list',
  (args: { initialTab: 0 | 1 } | void) => new MainMenuLocationsScreenModel(args ?? {}),
)
