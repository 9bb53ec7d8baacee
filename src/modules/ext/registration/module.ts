import { type Module, page, sheetPage } from '../../../core/module'
import { registrationOptions } from '../../../core/navigation/guestSheets'
import { registrationInit, registrationSteps } from '../../registration/routes'

export const extRegistrationModule: Module = {
  name: 'ext/registration',
  pages: [
    page(registrationInit, async () => (await import('./ExtRegistrationInitScreen')).ExtRegistrationInitScreen),
    page(registrationSteps, async () => (await import('./ExtRegistrationStepsScreen')).ExtRegistrationStepsScreen),
  ],
  sheets: [
    sheetPage(
      registrationOptions,
      async () => (await import('./ExtRegistrationOptionsSheet')).ExtRegistrationOptionsSheet,
    ),
  ],
}
