import { type Module, page, sheetPage } from '../../../core/module'
import { registrationOptions } from '../../../core/navigation/guestSheets'
import { registrationInit, registrationSteps } from '../../registration/routes'

const screens = () => import('./screens')

export const extRegistrationModule: Module = {
  name: 'ext/registration',
  pages: [
    page(registrationInit, async () => (await screens()).ExtRegistrationInitScreen),
    page(registrationSteps, async () => (await screens()).ExtRegistrationStepsScreen),
  ],
  sheets: [sheetPage(registrationOptions, async () => (await screens()).ExtRegistrationOptionsSheet)],
}
