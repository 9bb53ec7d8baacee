import { registerFiles } from '../../core/files/registerFiles'
import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingReceiptsService } from './receipts'
import { RefuelingRepository } from './refuelingRepository'
import { RefuelingTransaction } from './refuelingTransaction'
import { refuelingInit } from './routes'

export const refuelingModule: Module = {
  name: 'refueling',
  services(services) {
    services.lazy(RefuelingRepository, () => new RefuelingRepository())
    registerFiles(services, RefuelingReceiptsService, ['member', 'programme'])
  },
  models: [PendingRefueling, RefuelingTransaction],
  links: [link({ path: '/refueling', opens: refuelingInit })],
}
