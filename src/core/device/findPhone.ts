import { browserPhone } from './browser/browserPhone'
import type { Phone } from './phone'
import { inShell } from './shell/inShell'

export const findPhone = async (): Promise<Phone> =>
  inShell ? (await import('./shell/shellPhone')).shellPhone : browserPhone
