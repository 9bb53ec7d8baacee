import { type Module, page, sheetPage } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { Location } from './location'
import {
  locationChoose,
  locationDetails,
  locationDetection,
  locationScanner,
  locationsFilter,
  mainMenuLocations,
  stationFinder,
} from './routes'
import { StationsEdition } from './stationsEdition'

const stations = async () => (await import('./MainMenuLocationsScreen')).MainMenuLocationsScreen

const platformScreens = () => import('./platformScreens')

export const locationsModule: Module = {
  name: 'locations',
  services: (services) => {
    services.lazy(StationsEdition, () => new StationsEdition({ holdsAll: true }))
  },
  models: [Location],
  pages: [
    page(stationFinder, stations),
    page(mainMenuLocations, stations),
    page(locationChoose, async () => (await import('./LocationChooseScreen')).LocationChooseScreen),
    page(locationsFilter, async () => (await import('../../core/ui/filters/FilterScreen')).FilterScreen),
    page(locationDetection, async () => (await platformScreens()).LocationDetectionScreen),
    page(locationScanner, async () => (await platformScreens()).LocationScannerScreen),
  ],
  sheets: [sheetPage(locationDetails, async () => (await import('./platformDetailsSheet')).LocationDetailsSheet)],
  links: [
    link({ path: '/partners/locations', opens: mainMenuLocations }),
    link({
      path: '/partners/locations/*',
      opens: locationDetails,
      args: (parts) => {
        const found = number('locationId')(parts)
        return found && { ...found, openExpanded: true }
      },
    }),
  ],
}
