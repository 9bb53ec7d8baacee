import { defer, EMPTY, type Observable, repeat, switchMap } from 'rxjs'

export interface Followed {
  /** Fetches what may have changed; whoever watches the record sees it. */
  ask: () => Promise<unknown>
  /** From an answer to the next question, in milliseconds. */
  every: number
  /** Nothing is asked as long as this holds. */
  isDecided?: () => boolean
}

/**
 * Asks what has become of something until it is decided: one question at a time, however slow the answers are; none
 * while nobody looks, and one at once when somebody does again. Tells whether answers come: a single one that fails is
 * soon made good, and not worth a word.
 */
export function follow({ ask, every, isDecided }: Followed, seen: Observable<boolean>): Observable<boolean> {
  let missed = 0
  let asking: Promise<boolean> | undefined
  const look = async () => {
    if (isDecided?.()) return true
    try {
      await ask()
      missed = 0
    } catch {
      missed++
    }
    return missed < 2
  }
  const lookInTurn = () => {
    asking ??= look().finally(() => {
      asking = undefined
    })
    return asking
  }
  return seen.pipe(switchMap((on) => (on ? defer(lookInTurn).pipe(repeat({ delay: every })) : EMPTY)))
}
