import type { Module } from '../../../core/module'
import { RefuelingRepository } from '../../refueling/refuelingRepository'

export const extRefuelingModule: Module = {
  name: 'ext/refueling',
  services: (services) => services.lazy(RefuelingRepository, () => new RefuelingRepository('gateway')),
}
