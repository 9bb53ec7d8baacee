import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { search } from '../../core/ui/lists/searchSource'
import type { Close } from '../../core/ui/screens/sheet'
import type { Location } from './location'
import { platformStations } from './platformStations'
import { locationDetails } from './routes'
import { stationFilter } from './stationFilter'
import { StationMapScreenModel } from './stationMapModel'
import { stationMapScreen } from './stationMapScreen'
import { knownStationSearch } from './stationSearch'

/** Answers the station that the member takes. */
export class LocationChooseScreenModel extends StationMapScreenModel {
  readonly #close: Close<Location>

  constructor(close: Close<Location>) {
    super({
      ...platformStations,
      words: 'locations.choose',
      view: { page: 'location_choose_screen', header: 'location_choose_screen' },
      pinTap: 'location_choose_marker_tap',
      row: 'choose',
      filter: stationFilter('LocationChooseFilter', 'locations.choose.filters', 'LocationChoose'),
      search: (_, open) => knownStationSearch({ title: 'locations.choose.search.title', row: 'chooseSearch', open }),
    })
    this.#close = close
  }

  override async open(locationId: number) {
    const station = this.found?.stations.find((one) => one.locationId === locationId)
    const navigation = services.get(NavigationService)
    // He may have found it by the search, which then lies over this page and its map.
    const isSearched = () => {
      const top = navigation.layers().at(-1)
      return !!top && 'route' in top && top.route.name === search.name
    }
    if (!(await navigation.showSheet(locationDetails, { locationId, openExpanded: isSearched(), choose: true }))) return
    if (isSearched()) navigation.popThrough(search)
    this.#close(station)
  }
}

export const LocationChooseScreen = stationMapScreen(
  'locations.choose',
  (_: void, close: Close<Location>) => new LocationChooseScreenModel(close),
)
