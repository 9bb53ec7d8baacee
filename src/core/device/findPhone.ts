import { browserPhone } from './browserPhone'
import { inShell } from './inShell'
import type { Phone } from './phone'

export const findPhone = async (): Promise<Phone> =>
  inShell ? (await import('./shellPhone')).shellPhone : browserPhone
