import { logger } from '../../../core/device/logger'
import { PreferencesService } from '../../../core/device/storage'
import { notePending } from '../../../core/navigation/pendingActions'
import { services } from '../../../core/services'
import type { OrderedLine } from './basket'

/** An order that was sent. The phone keeps it until the member has seen what has become of it, as the app may end meanwhile. */
export interface SentOrder {
  lines: readonly OrderedLine[]
  /** The orders that there were before: where the answer is lost, it is the one that is new. */
  known: readonly number[]
  /** Once it is answered. */
  orderId?: number
}

const key = 'SentOrder'

/** Never fails: with a full disk an order goes on without its note. */
export const noteOrder = (sent: SentOrder | null) =>
  notePending(key, sent).catch((error) => logger('SentOrder').severe('Not noted', error))

export async function notedOrder(): Promise<SentOrder | null> {
  const note = await services.get(PreferencesService).get(key)
  return note === null ? null : JSON.parse(note)
}
