import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingRepository } from './refuelingRepository'
import { refuelingInit } from './routes'

export const refuelingModule: Module = {
  name: 'refueling',
  services: (services) => services.lazy(RefuelingRepository, () => new RefuelingRepository()),
  models: [PendingRefueling],
  links: [link({ path: '/refueling', opens: refuelingInit })],
}
