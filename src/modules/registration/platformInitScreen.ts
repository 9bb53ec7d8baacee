import { prepareRegistration } from './prepareRegistration'
import { registrationInitScreen } from './registrationInitScreen'

export const RegistrationInitScreen = registrationInitScreen({
  error: 'registration.init.error',
  prepare: prepareRegistration,
})
