import { registerFiles } from '../../core/files/registerFiles'
import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { pendingStatus } from './openRefueling'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingReceiptsService } from './receipts'
import { RefuelingRepository } from './refuelingRepository'
import { RefuelingSettings } from './refuelingSettings'
import { RefuelingTransaction } from './refuelingTransaction'
import { refuelingAtPumpStatus, refuelingInit } from './routes'

export const refuelingModule: Module = {
  name: 'refueling',
  services(services) {
    services.lazy(RefuelingRepository, () => new RefuelingRepository())
    registerFiles(services, RefuelingReceiptsService, ['member', 'programme'])
  },
  models: [PendingRefueling, RefuelingSettings, RefuelingTransaction],
  links: [
    link({ path: '/refueling', opens: refuelingAtPumpStatus, args: pendingStatus }),
    link({ path: '/refueling', opens: refuelingInit }),
  ],
}
