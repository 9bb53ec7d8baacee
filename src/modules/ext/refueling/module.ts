import { type Module, page } from '../../../core/module'
import { refuelingAtPumpSetup, refuelingAtPumpStatus } from '../../refueling/routes'

export const extRefuelingModule: Module = {
  name: 'ext/refueling',
  pages: [
    page(
      refuelingAtPumpSetup,
      async () => (await import('./ExtRefuelingAtPumpSetupScreen')).ExtRefuelingAtPumpSetupScreen,
    ),
    page(
      refuelingAtPumpStatus,
      async () => (await import('./ExtRefuelingAtPumpStatusScreen')).ExtRefuelingAtPumpStatusScreen,
    ),
  ],
}
