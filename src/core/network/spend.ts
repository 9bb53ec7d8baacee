import { firstValueFrom } from 'rxjs'
import type { ModelClass } from '../database/model'
import { NetworkConnectivityService } from '../device/connectivity'
import { logger } from '../device/logger'
import { services } from '../services'
import { isRefusal, NoConnectionException, RequestCancelledException, UnclearOutcomeException } from './errors'
import { markModelsStale } from './resource'

export interface Spending<T> {
  /** Says what is bought: as long as it is under way, whoever asks for the same gets its result, and nothing is sent. */
  name: string
  send: () => Promise<T>
  /** After a failure: the result if it was done all the same, null if it surely wasn't. Fails when it can't tell. */
  look?: () => Promise<T | null>
  /** It may have been done already, with its answer lost: it looks before it sends, too. */
  looksFirst?: true
  /** What it changes. If the app ends in the middle, the next start doesn't take these for true. */
  changes: readonly ModelClass[]
  /** Fetches that anew, once it is done or may be. Never fails. */
  reread: () => unknown
  /** What the member reads if nobody can say whether it was done: where to look before he tries again. */
  unclear: string
}

const log = logger('Spending')
const running = new Map<string, Promise<unknown>>()

/** Any change that costs the member something: points, money, a coupon. It happens once, or he learns that it may have. */
export function spend<T>(spending: Spending<T>): Promise<T> {
  const { name } = spending
  const joined = running.get(name)
  if (joined) return joined as Promise<T>
  const started = spendOnce(spending).finally(() => running.delete(name))
  running.set(name, started)
  return started
}

/** What is under way of this name, however it ends; nothing if nothing is. */
export const underWay = (name: string) =>
  running.get(name)?.then(
    () => undefined,
    () => undefined,
  )

async function spendOnce<T>({ send, look, looksFirst, changes, reread, unclear }: Spending<T>) {
  if (!(await isOnline())) throw new NoConnectionException('Offline: nothing was sent')
  const done = looksFirst && (await look?.())
  if (done) return done
  await markModelsStale(changes).catch((error) => log.warning(`Not marked as old: ${error}`))
  try {
    const result = await send()
    reread()
    return result
  } catch (error) {
    // He has logged out meanwhile: another member isn't told.
    if (error instanceof RequestCancelledException) throw error
    const found = await look?.().catch(() => undefined)
    if (found === null || (found === undefined && isRefusal(error))) throw error
    reread()
    if (found !== undefined) return found
    throw new UnclearOutcomeException(unclear, { cause: error })
  }
}

const isOnline = () => {
  const connectivity = services.find(NetworkConnectivityService)
  return connectivity ? firstValueFrom(connectivity.watchConnectivity()).catch(() => true) : true
}
