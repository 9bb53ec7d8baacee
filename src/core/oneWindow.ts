/**
 * Does what one window of the app at a time may do. One that the phone has put to sleep in the middle of it keeps the
 * others waiting only so long.
 */
export async function oneWindow<T>(name: string, action: () => Promise<T>): Promise<T> {
  if (!globalThis.navigator?.locks) return action()
  let begun = false
  const begin = () => {
    begun = true
    return action()
  }
  try {
    return await navigator.locks.request(name, { signal: AbortSignal.timeout(15_000) }, begin)
  } catch (error) {
    if (begun) throw error
    return action()
  }
}
