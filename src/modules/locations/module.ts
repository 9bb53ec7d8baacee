import type { Module } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { GoogleDistanceMatrixService } from './googleDistanceMatrixService'
import { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { locationDetails, mainMenuLocations } from './routes'

export const locationsModule: Module = {
  name: 'locations',
  services: (services) => {
    services.lazy(LocationsRepository, () => new LocationsRepository())
    services.lazy(GoogleDistanceMatrixService, () => new GoogleDistanceMatrixService())
  },
  models: [Location],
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
