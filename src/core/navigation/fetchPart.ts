import { NoConnectionException } from '../errors'

/** Browsers say with a TypeError that a file hasn't come, and the bundler with its own words. */
const hasNotCome = (error: unknown) =>
  error instanceof TypeError || (error instanceof Error && error.message.startsWith('Unable to preload'))

/** Whether the app itself can be had. The login page of a hotel's network is none. */
async function isReachable() {
  try {
    const answer = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(3000) })
    return (await answer.text()).includes('<script type="module"')
  } catch {
    return false
  }
}

/**
 * Fetches a part of the app, such as a screen. One that doesn't come though the app can be had has given way to another
 * version's, or the browser, as on older iPhones, doesn't ask for it again: only a new start brings it. `startAnew`
 * answers whether there is one.
 */
export async function fetchPart<T>(load: () => Promise<T>, startAnew: () => boolean): Promise<T> {
  try {
    return await load()
  } catch (error) {
    if (!hasNotCome(error)) throw error
    if (!(await isReachable())) throw new NoConnectionException('A part of the app could not be fetched')
  }
  try {
    // The network may have been gone for a moment only.
    return await load()
  } catch (error) {
    if (startAnew()) await new Promise(() => {})
    throw error
  }
}
