import { browserKeychain } from './browser/browserStorage'
import type { Entries } from './phone'
import { inShell } from './shell/inShell'

/** The phone's keychain by itself, for what needs it before the rest of the app is there. */
export const findKeychain = async (): Promise<Entries> =>
  inShell ? (await import('./shell/shellKeychain')).shellKeychain : browserKeychain
