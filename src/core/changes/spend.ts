import { catchError, defer, EMPTY, filter, firstValueFrom, merge, repeat, switchMap, timer } from 'rxjs'
import { type ModelClass, stringHash } from '../database/model'
import { NetworkConnectivityService } from '../device/connectivity'
import { logger } from '../device/logger'
import { PreferencesService } from '../device/storage'
import { showErrorDialog } from '../dialogs/dialogs'
import { isRefusal, NoConnectionException, RequestCancelledException, UnclearOutcomeException } from '../errors'
import type { PendingAction } from '../navigation/pendingActions'
import { markModelsStale } from '../network/resource'
import { oneWindow } from '../oneWindow'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { sayWhenSlow } from '../ui/screens/snackbar'

export interface Spending<T> {
  /** Says what is bought: as long as it is under way, whoever asks for the same gets its result, and nothing is sent. */
  name: string
  send: () => Promise<T>
  /** After a failure: the result if it was done all the same, null if it surely wasn't. Fails when it can't tell. */
  look?: () => Promise<T | null>
  /** It may have been done already, with its answer lost: it looks before it sends, too. */
  looksFirst?: true
  /** It also looks while no answer comes, which may hang although all was done long ago: nobody should wait for it. */
  looksMeanwhile?: true
  /** What it changes. If the app ends in the middle, the next start doesn't take these for true. */
  changes: readonly ModelClass[]
  /** Fetches that anew, once it is done, with its result, or may be. Never fails. */
  reread: (result?: T) => unknown
  /** What the member reads if nobody can say whether it was done: where to look before he tries again. */
  unclear: string
}

const log = logger('Spending')
const running = new Map<string, Promise<unknown>>()
const sessionsEnded = () => services.find(VyrAuthorizationService)?.ended ?? 0
/** What one member buys is no business of the next. */
const keyOf = (name: string) => `${sessionsEnded()} ${name}`
/** A name may tell whose points go where: that is nothing to keep. */
const lockOf = (name: string) => `vyr_spending ${stringHash(name)}`
const inOneWindow = <T>(name: string, action: () => Promise<T>) => oneWindow(lockOf(name), action)

/** Any change that costs the member something: points, money, a coupon. It happens once, or he learns that it may have. */
export function spend<T>(spending: Spending<T>): Promise<T> {
  const { name } = spending
  const key = keyOf(name)
  const joined = running.get(key)
  if (joined) return joined as Promise<T>
  const session = sessionsEnded()
  const spent = inOneWindow(name, () => spendOnce(spending, session))
  const started = sayWhenSlow(spent).finally(() => running.delete(key))
  running.set(key, started)
  return started
}

/** Reads how something stands once nothing of this name is under way any more, here or in another window. */
export async function readAfterSpending<T>(name: string, read: () => Promise<T>): Promise<T> {
  const key = keyOf(name)
  await Promise.allSettled([running.get(key)])
  const result = await inOneWindow(name, read)
  return running.has(key) ? readAfterSpending(name, read) : result
}

async function spendOnce<T>(spending: Spending<T>, session: number) {
  const { name, send, look, looksFirst, looksMeanwhile, changes, reread, unclear } = spending
  const checkMember = (cause?: unknown) => {
    if (sessionsEnded() === session) return
    // At the log-in he still reads it; whoever has logged in since has no business with it.
    const concernsHim = cause && !isRefusal(cause) && !services.find(VyrAuthorizationService)?.isAuthorized
    if (concernsHim) throw new UnclearOutcomeException(unclear, { cause })
    throw new RequestCancelledException('The member has left meanwhile', { cause })
  }
  if (!(await isOnline())) throw new NoConnectionException('Offline: nothing was sent')
  checkMember()
  const done = looksFirst && (await look?.())
  if (done) return done
  await markModelsStale(changes).catch((error) => log.warning(`Not marked as old: ${error}`))
  // What can be looked up, the next start shows.
  const note = (noted: string | null) => !look && noteSpending(noted)
  await note(JSON.stringify({ lock: lockOf(name), unclear }))
  try {
    const result = await (look && looksMeanwhile ? answeredOrFound(send, look) : send())
    reread(result)
    return result
  } catch (error) {
    checkMember(error)
    if (error instanceof RequestCancelledException) throw error
    const found = await look?.().catch(() => undefined)
    if (found === null || (found === undefined && isRefusal(error))) throw error
    reread(found)
    if (found !== undefined) return found
    throw new UnclearOutcomeException(unclear, { cause: error })
  } finally {
    await note(null)
  }
}

/** The answer, or what `find` brings after a while; null: it isn't done yet. */
export const answeredOrFound = <T>(send: () => Promise<T>, find: () => Promise<T | null>) => {
  const looks = defer(find).pipe(
    catchError(() => EMPTY),
    repeat({ delay: 3000 }),
    filter((found) => found !== null),
  )
  return firstValueFrom(merge(defer(send), timer(6000).pipe(switchMap(() => looks))))
}

const noted = () => services.get(PreferencesService).get('UnansweredSpending')

/** Never fails. */
async function noteSpending(note: string | null) {
  try {
    await services.get(PreferencesService).set('UnansweredSpending', note)
  } catch (error) {
    log.warning(`Not noted: ${error}`)
  }
}

/** The app ended before the answer came: the next start says so, lest the member buys the same again. */
export const unansweredSpending: PendingAction = {
  key: 'UnansweredSpending',
  async resume() {
    const { lock, unclear } = JSON.parse((await noted())!)
    // Another window may be at it right now.
    if (await oneWindow(lock, noted)) showErrorDialog(new UnclearOutcomeException(unclear))
    return null
  },
}

const isOnline = () => {
  const connectivity = services.find(NetworkConnectivityService)
  return connectivity ? firstValueFrom(connectivity.watchConnectivity()).catch(() => true) : true
}
