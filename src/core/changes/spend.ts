import { catchError, defer, EMPTY, filter, firstValueFrom, merge, repeat, switchMap, timer } from 'rxjs'
import type { ModelClass } from '../database/model'
import { NetworkConnectivityService } from '../device/connectivity'
import { logger } from '../device/logger'
import { showErrorDialog } from '../dialogs/dialogs'
import {
  AppException,
  BadCertificateException,
  isRefusal,
  NoConnectionException,
  RequestCancelledException,
  ToldException,
  UnclearOutcomeException,
} from '../errors'
import { markModelsStale } from '../network/resource'
import { oneWindow, unlessBusy } from '../oneWindow'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { t } from '../translations/texts'
import { sayWhenSlow, sayWhile } from '../ui/screens/snackbar'
import { waitBriefly } from '../waitBriefly'
import { lockOf, noteRead, noteSpending, openTry, rereadForMinute, sessionsEnded } from './spendingNotes'

export interface Spending<T, B = unknown> {
  /** Says what is bought: as long as it is under way, whoever asks for the same gets its result, and nothing is sent. */
  name: string
  /** With what there was before, if that is known. */
  send: (before?: B) => Promise<T>
  /** What there was before the first try, as plain data: it tells what is new. undefined: nobody knows. */
  before?: () => Promise<B | undefined>
  /**
   * What was bought, if it is there by now; null: not yet. Fails when it can't tell. An `UnclearOutcomeException` says
   * that nobody ever will: the member has to look himself, and his next try is a new purchase.
   */
  look?: (before: B) => Promise<T | null>
  /** It may have been done already, and nobody here knows of it: it looks before it sends, too. */
  looksFirst?: boolean
  /** It also looks while no answer comes, which may hang although all was done long ago: nobody should wait for it. */
  looksMeanwhile?: true
  /** What the member reads if there is more by now than one purchase brings: see `repetitionOf`. */
  repeated?: (before: B, result: T) => Promise<string | null>
  /** What it changes. If the app ends in the middle, the next start doesn't take these for true. */
  changes: readonly ModelClass[]
  /** Fetches that anew, once it is done, with its result, or may be. Never fails, and is done when all is there. */
  reread: (result?: T) => unknown
  /**
   * If the app ends in the middle, the next start leads back to it by itself: see `PendingAction`. With null for what there
   * was before, it may not find it: then the member reads `unclear` too.
   */
  leadsBack?: true
  /**
   * What the member reads if nobody can say whether it was done, or at the next start if the app has ended in the middle:
   * where to look before he tries again.
   */
  unclear: string
}

/** `send` or `look` proves with it that nothing was bought, nor will be. The member reads its cause. */
export class NothingSpentException extends AppException {
  constructor(cause?: unknown) {
    super('Nothing was spent', { cause })
  }
}

const log = logger('Spending')
/** So long may a back end still be at what its gateway has given up. */
const late = 60_000
/** Longer than a purchase with all its calls and looks. */
const patience = 240_000
const running = new Map<string, Promise<unknown>>()
const repetitions = new WeakMap<object, () => Promise<string | null>>()
/** What one member buys is no business of the next. */
const keyOf = (name: string) => `${sessionsEnded()} ${name}`

/**
 * Any change that costs the member something: points, money, a coupon. It happens once, or he learns that it may have.
 *
 * Only two things prove that nothing was done: that the back end has refused, and that nothing was sent. After any other
 * failure, what isn't there isn't there yet: it goes on looking for a minute, and tells the member. What is open then stays
 * noted, and his next try looks first.
 */
export function spend<T, B>(spending: Spending<T, B>): Promise<T> {
  const { name } = spending
  const key = keyOf(name)
  const joined = running.get(key)
  if (joined) return joined as Promise<T>
  const started = sayWhenSlow(spendOnce(spending)).finally(() => running.delete(key))
  running.set(key, started)
  return started
}

/**
 * Browsers send a call again by themselves when its connection ends without an answer: what the member reads if what he
 * bought once was booked several times, as far as a look can tell.
 */
export async function repetitionOf(result: object) {
  const look = repetitions.get(result)
  const message = look && (await waitBriefly(look()))
  return message ? new ToldException(message) : null
}

interface Reading<T> extends Pick<Spending<T>, 'name' | 'unclear'> {
  read: () => Promise<T>
  /** Whether it shows what the last try was to do. */
  isDone: (read: T) => boolean
}

/**
 * Reads how something stands once nothing of this name is under way any more: here, in another window, or at a back end
 * that has never answered, where the member reads `unclear` if that doesn't show in time.
 */
export async function readAfterSpending<T>(reading: Reading<T>): Promise<T> {
  const { name, read, isDone, unclear } = reading
  const key = keyOf(name)
  const checkMember = () => {
    if (keyOf(name) !== key) throw new RequestCancelledException('The member has left meanwhile')
  }
  await Promise.allSettled([running.get(key)])
  const result = await oneWindow(lockOf(name), patience, async () => {
    const open = await openTry(name)
    // The phone's clock was ahead when it was sent: from now on it counts as late as any other.
    const sent = open && Math.min(open.sent, Date.now())
    if (sent !== open?.sent) await noteSpending(lockOf(name), { ...open, sent: sent! })
    const mayCome = !!sent && Date.now() - sent < late
    let last: { read: T } | undefined
    const find = async () => {
      last = { read: await read() }
      return isDone(last.read) ? last : null
    }
    if (!(await untilFound(find, checkMember, sent)) && mayCome) throw new UnclearOutcomeException(unclear)
    return last!.read
  })
  return running.has(key) ? readAfterSpending(reading) : result
}

/**
 * What has become of the last try; null: it isn't there yet, or a window is at it. Fails when it can't tell. That nobody
 * ever will, the member reads now, once.
 */
export async function lookAfter<T>(name: string, look: () => Promise<T | null>) {
  const lock = lockOf(name)
  const found = await unlessBusy(lock, async () => {
    try {
      const found = await look()
      if (found !== null) await noteSpending(lock, null)
      return found
    } catch (error) {
      if (!(error instanceof UnclearOutcomeException)) throw error
      if (!(await openTry(name))) return null
      await noteSpending(lock, null)
      showErrorDialog(error)
      throw error
    }
  })
  return found ?? null
}

async function spendOnce<T, B>(spending: Spending<T, B>): Promise<T> {
  const { name, send, look, looksFirst, looksMeanwhile, repeated, changes, reread, leadsBack, unclear } = spending
  const lock = lockOf(name)
  const session = sessionsEnded()
  const checkMember = (cause?: unknown) => {
    if (sessionsEnded() === session) return
    // At the log-in he still reads it; whoever has logged in since has no business with it.
    const concernsHim = cause && !isRefusal(cause) && !services.find(VyrAuthorizationService)?.isAuthorized
    if (concernsHim) throw new UnclearOutcomeException(unclear, { cause })
    throw new RequestCancelledException('The member has left meanwhile', { cause })
  }
  if (!(await isOnline())) throw new NoConnectionException('Offline: nothing was sent')
  // Before another window lets this one go ahead: what is bought there meanwhile is new.
  const open = await openTry(name)
  const before = open ? (open.before as B | undefined) : await knownBefore(spending)
  const canTell = look && (open || !spending.before || before !== undefined)
  const find = canTell ? () => look(before as B) : undefined
  const isLedBack = find && leadsBack && before !== null
  const note = { before, ...(!isLedBack && { unclear, looks: !!find }) }

  const done = async (result: T) => {
    if (repeated && before !== undefined) repetitions.set(result as object, () => repeated(before, result))
    await noteSpending(lock, null)
    reread(result)
    return result
  }
  /** Nobody knows: the member reads where to look, and his next try looks first, if that can tell. */
  const leaveOpen = async (cause: unknown): Promise<never> => {
    const running = reread()
    if (changes.length) rereadForMinute(reread, running)
    const left = find && !(cause instanceof UnclearOutcomeException) ? await openTry(name) : undefined
    await (left ? noteRead(left) : noteSpending(lock, null))
    throw new UnclearOutcomeException(unclear, { cause })
  }

  return oneWindow(lock, patience, async (hasWaited) => {
    checkMember()
    const earlier = await openTry(name)
    if (find && (earlier || hasWaited || looksFirst)) {
      const found = await untilFound(find, checkMember, earlier?.sent).catch((error) => {
        checkMember(error)
        // Who can't look doesn't send either.
        if (earlier) return leaveOpen(error)
        throw error
      })
      if (found) return done(found)
    }
    await markModelsStale(changes).catch((error) => log.warning(`Not marked as old: ${error}`))
    const sent = Date.now()
    await noteSpending(lock, { ...note, sent })
    const sending = () => send(before)
    try {
      return await done(await (find && looksMeanwhile ? answeredOrFound(sending, find) : sending()))
    } catch (error) {
      checkMember(error)
      if (wasNotSent(error)) {
        await noteSpending(lock, earlier ?? null)
        throw error instanceof NothingSpentException ? error.cause : error
      }
      const isRefused = isRefusal(error)
      let cause = error
      const found = await (find && untilFound(find, () => checkMember(error), isRefused ? undefined : sent))?.catch(
        (failure) => {
          cause = failure
          return null
        },
      )
      checkMember(error)
      if (found) return done(found)
      if (!isRefused && !(find && found === undefined)) return leaveOpen(cause)
      await noteSpending(lock, null)
      throw error
    }
  })
}

const wasNotSent = (error: unknown) =>
  [NothingSpentException, BadCertificateException, RequestCancelledException].some((kind) => error instanceof kind)

/** Who doesn't know what there was can't tell afterwards what is new: then the next start tells the member so. */
const knownBefore = <T, B>({ before }: Spending<T, B>) =>
  before?.().catch((error) => {
    log.info(`Nobody knows what there was before: ${error}`)
    return undefined
  })

/**
 * What was bought, as soon as it is there. null: it still isn't, a minute after it was sent; undefined: it never will be.
 * Without a time, one look must do.
 */
async function untilFound<T>(find: () => Promise<T | null>, checkMember: () => void, sent?: number) {
  // The phone's clock may have been put back since, or may be now.
  const left = sent ? Math.min(sent - Date.now(), 0) + late : 0
  const looking = lookAgain(find, checkMember, performance.now() + left)
  return sent ? sayWhile(looking, t('core.snackbars.looking.message'), t('core.snackbars.looking.title')) : looking
}

async function lookAgain<T>(find: () => Promise<T | null>, checkMember: () => void, until: number) {
  for (;;) {
    const isLast = performance.now() >= until
    try {
      const found = await find()
      if (found || isLast) return found
    } catch (error) {
      if (error instanceof NothingSpentException) return undefined
      if (isLast) throw error
    }
    await new Promise((resolve) => setTimeout(resolve, 3000))
    checkMember()
  }
}

/** The answer, or what `find` brings after a while. */
const answeredOrFound = <T>(send: () => Promise<T>, find: () => Promise<T | null>) => {
  const looks = defer(find).pipe(
    catchError(() => EMPTY),
    repeat({ delay: 3000 }),
    filter((found) => found !== null),
  )
  return firstValueFrom(merge(defer(send), timer(6000).pipe(switchMap(() => looks))))
}

const isOnline = () => {
  const connectivity = services.find(NetworkConnectivityService)
  return connectivity ? firstValueFrom(connectivity.watchConnectivity()).catch(() => true) : true
}
