import { type Module, page } from '../../../core/module'
import { refuelingAtPumpSetup, refuelingAtPumpStatus } from '../../refueling/routes'

const screens = () => import('./screens')

export const extRefuelingModule: Module = {
  name: 'ext/refueling',
  pages: [
    page(refuelingAtPumpSetup, async () => (await screens()).ExtRefuelingAtPumpSetupScreen),
    page(refuelingAtPumpStatus, async () => (await screens()).ExtRefuelingAtPumpStatusScreen),
  ],
}
