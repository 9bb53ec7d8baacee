import { type Module, sheetPage } from '../../../core/module'
import { locationDetails } from '../../locations/routes'

export const extLocationsModule: Module = {
  name: 'ext/locations',
  sheets: [sheetPage(locationDetails, async () => (await import('./ExtLocationDetailsSheet')).ExtLocationDetailsSheet)],
}
