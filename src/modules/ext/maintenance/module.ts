import { type Module, page } from '../../../core/module'
import { maintenance } from '../../maintenance/routes'

export const extMaintenanceModule: Module = {
  name: 'ext/maintenance',
  pages: [page(maintenance, async () => (await import('./ExtMaintenanceScreen')).ExtMaintenanceScreen)],
}
