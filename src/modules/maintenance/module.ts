import type { Module } from '../../core/module'
import { MaintenanceService } from './maintenanceService'

export const maintenanceModule: Module = {
  name: 'maintenance',
  services: (services) => services.lazy(MaintenanceService, () => new MaintenanceService()),
}
