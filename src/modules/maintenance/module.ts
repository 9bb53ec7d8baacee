import { type Module, page } from '../../core/module'
import { MaintenanceService } from './maintenanceService'
import { maintenance } from './routes'

export const maintenanceModule: Module = {
  name: 'maintenance',
  services: (services) => services.lazy(MaintenanceService, () => new MaintenanceService()),
  pages: [page(maintenance, async () => (await import('./maintenanceScreen')).MaintenanceScreen)],
}
