// Loaded together when the first of them opens: with poor reception, the way on needs no more files.

export { extCustomerNamesChangeSheet, extCustomerPasswordChangeSheet } from './changeSheets'
export { ExtCustomerProfileScreen } from './ExtCustomerProfileScreen'
export { ExtProfileCompletionScreen } from './ExtProfileCompletionScreen'
