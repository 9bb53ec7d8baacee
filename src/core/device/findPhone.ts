import type { Phone } from './phone'
import { inShell } from './shell/inShell'

/** Each brings only its own code. */
export const findPhone = async (): Promise<Phone> =>
  inShell ? (await import('./shell/shellPhone')).shellPhone : (await import('./browser/browserPhone')).browserPhone
