import { stringHash } from '../database/model'
import { logger } from '../device/logger'
import { PreferencesService } from '../device/storage'
import { showErrorDialog } from '../dialogs/dialogs'
import { UnclearOutcomeException } from '../errors'
import type { PendingAction } from '../navigation/pendingActions'
import { oneWindow, unlessBusy } from '../oneWindow'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'

/** A purchase that was sent, until it is known what has become of it. */
export interface SpendingNote {
  /** The lock of the window that is at it. */
  lock: string
  /** When it was sent. */
  sent: number
  /** What there was before, where a look can tell by it what is new. */
  before?: unknown
  /** What the member reads at the next start, lest he buys the same again. */
  unclear?: string
  /** A look can tell what has become of it, whatever he reads. */
  looks?: boolean
}

const key = 'UnansweredSpending'
/** After a day the next purchase is a new one. */
const day = 86_400_000

async function readNotes(): Promise<readonly SpendingNote[]> {
  const all: SpendingNote[] = JSON.parse((await services.get(PreferencesService).get(key)) ?? '[]')
  // What the member is to read he reads, however wrong the phone's clock was.
  return all.filter(({ unclear, sent }) => unclear || Date.now() - sent < day)
}

/** Windows change them in turn. Never fails: a purchase goes on without its note. */
export const noteSpending = (lock: string, note: Omit<SpendingNote, 'lock'> | null) =>
  oneWindow('vyr_spending_notes', 5000, async () => {
    const others = (await readNotes()).filter((one) => one.lock !== lock)
    const all = note ? [...others, { lock, ...note }] : others
    await services.get(PreferencesService).set(key, all.length ? JSON.stringify(all) : null)
  }).catch((error) => logger('Spending').warning(`Not noted: ${error}`))

/** A name may tell whose points go where: that is nothing to keep. */
export const lockOf = (name: string) => `vyr_spending ${stringHash(name)}`

const canLook = ({ unclear, looks }: Pick<SpendingNote, 'unclear' | 'looks'>) => looks || !unclear

/** The last try, if nobody knows yet what has become of it, and a look can tell. */
export const openTry = async (name: string) =>
  (await readNotes().catch(() => [])).find((note) => note.lock === lockOf(name) && canLook(note))

/** The member has read that it is unclear: no start says so again. His next try looks first, if that can tell. */
export const noteRead = ({ lock, sent, before, ...note }: SpendingNote) =>
  noteSpending(lock, canLook(note) ? { sent, before } : null)

export const sessionsEnded = () => services.find(VyrAuthorizationService)?.ended ?? 0

/**
 * Nobody can say whether it was done: the member looks himself, at once, and it may be booked only then. Where answers are
 * slow, each round waits for the one before, the first for `running`.
 */
export async function rereadForMinute(reread: () => unknown, running?: unknown) {
  const session = sessionsEnded()
  await running
  for (const seconds of [5, 10, 15, 30]) {
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000))
    if (sessionsEnded() !== session) return
    await reread()
  }
}

/** The app ended before an answer came: the next start says so. `reread` fetches what the member then looks at. */
export const unansweredSpending = (reread: () => unknown): PendingAction => ({
  key,
  async resume() {
    const told = new Set<string>()
    for (const note of await readNotes()) {
      const tell = async () => {
        await noteRead(note)
        told.add(note.unclear!)
      }
      // Another window may be at it right now, and tells it then.
      if (note.unclear) await unlessBusy(note.lock, tell)
    }
    for (const unclear of told) showErrorDialog(new UnclearOutcomeException(unclear))
    if (told.size) rereadForMinute(reread)
    return 'not yet'
  },
})
