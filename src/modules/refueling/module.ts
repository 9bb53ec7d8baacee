import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingRepository } from './refuelingRepository'
import { RefuelingTransaction } from './refuelingTransaction'
import { refuelingInit } from './routes'

export const refuelingModule: Module = {
  name: 'refueling',
  services: (services) => services.lazy(RefuelingRepository, () => new RefuelingRepository()),
  models: [PendingRefueling, RefuelingTransaction],
  links: [link({ path: '/refueling', opens: refuelingInit })],
}
