import { locationDetailsSheet } from '../../locations/locationDetailsSheet'

export const ExtLocationDetailsSheet = locationDetailsSheet({
  words: 'ext.locations.details',
  services: 'Service',
  fuels: 'Fuel',
})
