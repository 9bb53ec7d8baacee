import type { Phone } from './phone'
import { inShell } from './shell/inShell'

let phone: Promise<Phone> | undefined

/** Each brings only its own code. Asked for while the rest of the start is read, it keeps nobody waiting later. */
export function findPhone() {
  phone ??= inShell
    ? import('./shell/shellPhone').then(({ shellPhone }) => shellPhone)
    : import('./browser/browserPhone').then(({ browserPhone }) => browserPhone)
  return phone
}
