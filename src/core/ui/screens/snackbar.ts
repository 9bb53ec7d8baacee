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
}

let ids = 0

/** The bars that wait their turn; the first one is on the screen. */
export const snackbars = new BehaviorSubject<readonly Snackbar[]>([])

/** A short message over whatever is on the screen, one at a time. */
export async function showSnackbar(message: string, options: Options = {}) {
  if (options.delay) await new Promise((resolve) => setTimeout(resolve, options.delay))
  if ((options.type ?? 'information') === 'information') services.find(HapticService)?.warning()
  snackbars.next([...snackbars.value, { ...options, id: ++ids, message }])
}

/** Takes away the bar that is on the screen, if there is one. */
export function hideSnackbar(id = snackbars.value[0]?.id) {
  if (snackbars.value[0]?.id === id) snackbars.next(snackbars.value.slice(1))
}

/** Who waits for long without a word tries again, or goes. */
export async function sayWhenSlow<T>(waitedFor: Promise<T>) {
  const title = t('core.snackbars.slow.title')
  const slow = setTimeout(() => showSnackbar(t('core.snackbars.slow.message'), { title }), 10_000)
  try {
    return await waitedFor
  } finally {
    clearTimeout(slow)
  }
}
