import { allAttributeOptions } from '../../../core/reference/filterOptions'
import type { ListFilter } from '../../../core/ui/filters/listFilter'
import { optionsSection } from '../../../core/ui/filters/optionsSection'
import { distanceSection, withAll } from '../../locations/stationFilter'

/** The fuels and services that the editors let members choose from. */
export const extStationFilter = (radius: number, count: ListFilter['count']): ListFilter => ({
  name: 'MainMenuLocationsFilter',
  sections: [
    distanceSection('LocationsDistanceFilter', 'ext.locations.list.filters.distance.title', radius),
    optionsSection({
      name: 'LocationsFuelTypeFilter',
      title: 'ext.locations.list.filters.fuel_type.title',
      property: withAll,
      options: () => allAttributeOptions('Fuel'),
    }),
    optionsSection({
      name: 'LocationsServiceFilter',
      title: 'ext.locations.list.filters.service.title',
      property: withAll,
      options: () => allAttributeOptions('Service'),
    }),
  ],
  count,
})
