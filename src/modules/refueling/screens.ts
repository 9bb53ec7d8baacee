// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { RefuelingIndoorInitScreen } from './RefuelingIndoorInitScreen'
export { RefuelingIndoorSetupScreen } from './RefuelingIndoorSetupScreen'
export { RefuelingIndoorStatusScreen } from './RefuelingIndoorStatusScreen'
export { RefuelingInitScreen } from './RefuelingInitScreen'
