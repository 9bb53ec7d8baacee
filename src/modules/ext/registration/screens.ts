// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { ExtRegistrationInitScreen } from './ExtRegistrationInitScreen'
export { ExtRegistrationOptionsSheet } from './ExtRegistrationOptionsSheet'
export { ExtRegistrationStepsScreen } from './ExtRegistrationStepsScreen'
