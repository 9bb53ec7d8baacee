import { registerFiles } from '../../core/files/registerFiles'
import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { runningOn } from './openRefueling'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingReceiptsService } from './receipts'
import { Refueling } from './refueling'
import { RefuelingSettings } from './refuelingSettings'
import { RefuelingTransaction } from './refuelingTransaction'
import {
  refuelingAtPumpSetup,
  refuelingAtPumpStatus,
  refuelingIndoorInit,
  refuelingIndoorSetup,
  refuelingIndoorStatus,
  refuelingInit,
} from './routes'
import { refuelingPendingAction } from './runningRefueling'

const screens = () => import('./screens')

export const refuelingModule: Module = {
  name: 'refueling',
  services(services) {
    registerFiles(services, RefuelingReceiptsService, ['member', 'programme'])
  },
  models: [PendingRefueling, Refueling, RefuelingSettings, RefuelingTransaction],
  pages: [
    page(refuelingInit, async () => (await screens()).RefuelingInitScreen),
    page(refuelingAtPumpSetup, async () => (await import('./RefuelingAtPumpSetupScreen')).RefuelingAtPumpSetupScreen),
    page(
      refuelingAtPumpStatus,
      async () => (await import('./RefuelingAtPumpStatusScreen')).RefuelingAtPumpStatusScreen,
    ),
    page(refuelingIndoorInit, async () => (await screens()).RefuelingIndoorInitScreen),
    page(refuelingIndoorSetup, async () => (await screens()).RefuelingIndoorSetupScreen),
    page(refuelingIndoorStatus, async () => (await screens()).RefuelingIndoorStatusScreen),
  ],
  pendingActions: [refuelingPendingAction],
  links: [
    link({ path: '/refueling', opens: refuelingAtPumpStatus, args: runningOn(refuelingAtPumpStatus) }),
    link({ path: '/refueling', opens: refuelingIndoorStatus, args: runningOn(refuelingIndoorStatus) }),
    link({ path: '/refueling', opens: refuelingInit }),
  ],
}
