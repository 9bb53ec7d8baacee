import { firstValueFrom, ignoreElements, type Observable } from 'rxjs'
import { lockOf, openTry } from '../../core/changes/spendingNotes'
import { logger } from '../../core/device/logger'
import { PreferencesService } from '../../core/device/storage'
import { follow } from '../../core/follow'
import { inTurn } from '../../core/inTurn'
import { DeepLinkReceiver } from '../../core/navigation/deepLinkReceiver'
import { NavigationService } from '../../core/navigation/navigationService'
import { notePending, type PendingAction } from '../../core/navigation/pendingActions'
import type { Route } from '../../core/navigation/route'
import { unlessBusy } from '../../core/oneWindow'
import { services } from '../../core/services'
import { readNotedPayment } from '../payments/pendingAction'
import { type Pump, RefuelingRepository } from './refuelingRepository'
import { refuelingAtPumpStatus, refuelingIndoorSetup, refuelingIndoorStatus } from './routes'

export interface RefuelingPage {
  route: Route<never>
  args: object
}

/** The page on which a refuelling goes on, by where and how far it is. */
export function pageOf({ transactionId, type, status = null }: Begun): RefuelingPage {
  if (type === 'INDOOR' && status === 'INITIAL')
    return { route: refuelingIndoorSetup, args: { mobileTransactionId: transactionId } }
  const args = { mobileTransactionId: transactionId, startedFromSetup: false }
  return { route: type === 'INDOOR' ? refuelingIndoorStatus : refuelingAtPumpStatus, args }
}

interface Begun {
  transactionId: number
  /** INDOOR: at the till. */
  type: string | null
  status?: string | null
}

/** What the phone keeps, as the system may end the app while the tank fills. */
export interface RefuelingNote {
  type: 'PREPAYMENT' | 'INDOOR'
  /** Missing until the back end has answered. */
  transactionId?: number
  /** The one that was to be released. */
  pump?: Pump
}

/** There is one at a time, whichever pump it is. */
export const atPump = 'refuelling at a pump'

const key = 'RunningRefueling'
const log = logger('RunningRefueling')
const writing = inTurn()

/** null: it has ended. Never fails. */
export const noteRefueling = (note: RefuelingNote | null) =>
  writing(() => notePending(key, note)).catch((error) => log.severe('Not noted', error))

async function readNote(): Promise<Partial<RefuelingNote>> {
  return JSON.parse((await services.get(PreferencesService).get(key)) ?? '{}')
}

/** The refuelling that has ended since nobody has answered its release; null: there is none. */
export async function endedUnanswered() {
  const [unanswered, { pump }] = await Promise.all([openTry(atPump), readNote()])
  if (!unanswered || !pump) return null
  const { before, sent } = unanswered
  return services.get(RefuelingRepository).endedSince(before as readonly number[] | null, pump, sent)
}

/** What a release has come to that nobody has answered: it runs, or he has fuelled and paid since. */
async function findReleased(): Promise<Begun | null> {
  const running = await services.get(RefuelingRepository).currentPending()
  if (running) return running
  const ended = await endedUnanswered()
  return ended ? { transactionId: ended, type: 'PREPAYMENT' } : null
}

/** So long may a back end take to release a pump that its gateway has given up. */
const late = 15 * 60_000

/**
 * Home is to show what has come of a release that nobody has answered, however late that is: that it runs, as others do, and
 * what he has paid, on its own page.
 */
export function followUnanswered(seen: Observable<boolean>) {
  const findEnded = async () =>
    (await services.get(RefuelingRepository).currentPending()) ? null : await endedUnanswered()
  const ask = async () => {
    const unanswered = await openTry(atPump)
    if (!unanswered || Date.now() - unanswered.sent > late) return
    const transactionId = await unlessBusy(lockOf(atPump), findEnded)
    // He may have gone on meanwhile, such as to his card at the till: nothing comes over that.
    const isHome = (await firstValueFrom(seen)) && services.get(NavigationService).layers().length === 1
    if (!transactionId || !isHome) return
    const { route: opens, args } = pageOf({ transactionId, type: 'PREPAYMENT' })
    await services.get(DeepLinkReceiver).openTarget({ opens, args })
  }
  return follow({ ask, every: 10_000 }, seen).pipe(ignoreElements())
}

/** Leads back to it at the next start. */
export const refuelingPendingAction: PendingAction = {
  key,
  lasting: true,
  async resume() {
    const { type = null, transactionId } = await readNote()
    const begun = transactionId ? { transactionId, type } : await findReleased()
    if (!begun) return (await openTry(atPump)) ? 'not yet' : null
    const payment = await readNotedPayment()
    const { route: opens, args } = pageOf(begun)
    // He may be on his way back from his bank, and isn't sent there again unasked.
    if (payment?.id !== 'PaymentsAuthorizationAction') return { opens, args }
    return { opens, args: { ...args, authorizationAction: payment } }
  },
}
