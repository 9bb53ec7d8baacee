import { BehaviorSubject } from 'rxjs'
import { HapticService } from '../../device/haptics'
import { services } from '../../services'
import { t } from '../../translations/texts'

/** How long a bar stays, in seconds. */
export const snackbarTypes = { information: 5, error: 10, success: 10 }
export type SnackbarType = keyof typeof snackbarTypes

interface Options {
  type?: SnackbarType
  title?: string
  /** In milliseconds, such as until a closing sheet has gone. */
  delay?: number
  button?: { text: string; run: () => void }
}

export interface Snackbar extends Options {
  id: number
  message: string
  /** It stays until what it tells of is over. */
  lasts?: true
}

let ids = 0

/** The bars that wait their turn; the first one is on the screen. */
export const snackbars = new BehaviorSubject<readonly Snackbar[]>([])

/** A short message over whatever is on the screen, one at a time. */
export async function showSnackbar(message: string, options: Options = {}) {
  if (options.delay) await new Promise((resolve) => setTimeout(resolve, options.delay))
  services.find(HapticService)?.warning()
  snackbars.next([...snackbars.value, { ...options, id: ++ids, message }])
}

/** Takes away the bar that is on the screen, if there is one. */
export const hideSnackbar = (id = snackbars.value[0]?.id) =>
  snackbars.next(snackbars.value.filter((bar) => bar.id !== id))

/** Tells what the member waits for, before all other bars and as long as it takes, unless it is over in a moment. */
export async function sayWhile<T>(waitedFor: Promise<T>, message: string, title: string) {
  const id = ++ids
  const say = () => snackbars.next([{ id, message, title, lasts: true }, ...snackbars.value])
  const soon = setTimeout(say, 1000)
  try {
    return await waitedFor
  } finally {
    clearTimeout(soon)
    hideSnackbar(id)
  }
}

/** Who waits for long without a word tries again, or goes. */
export async function sayWhenSlow<T>(waitedFor: Promise<T>) {
  const say = () => {
    const title = t('core.snackbars.slow.title')
    if (!snackbars.value.some((bar) => bar.lasts)) showSnackbar(t('core.snackbars.slow.message'), { title })
  }
  const slow = setTimeout(say, 10_000)
  try {
    return await waitedFor
  } finally {
    clearTimeout(slow)
  }
}
