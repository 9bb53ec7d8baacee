import { browserPhone } from './browserPhone'
import type { Phone } from './phone'

const { androidBridge, webkit } = globalThis as {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

/** The stores' shells bring a bridge to the phone; only there its plugins load. */
export const findPhone = async (): Promise<Phone> =>
  androidBridge || webkit?.messageHandlers?.bridge ? (await import('./shellPhone')).shellPhone : browserPhone
