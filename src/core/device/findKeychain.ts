import { browserKeychain } from './browserStorage'
import { inShell } from './inShell'
import type { Entries } from './phone'

/** The phone's keychain by itself, for what needs it before the rest of the app is there. */
export const findKeychain = async (): Promise<Entries> =>
  inShell ? (await import('./shellKeychain')).shellKeychain : browserKeychain
