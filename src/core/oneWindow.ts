/** Does it if no other window of the app is at something of this name. */
export async function unlessBusy<T>(name: string, action: () => Promise<T>): Promise<T | undefined> {
  if (!globalThis.navigator?.locks) return action()
  return navigator.locks.request(name, { ifAvailable: true }, (lock) => (lock ? action() : undefined))
}

/**
 * Does what one window of the app at a time may do; `hasWaited`: another one was at it. `patience` is longer than the
 * longest call in there, in milliseconds: only a window that the phone has put to sleep in the middle of it is passed over.
 */
export async function oneWindow<T>(
  name: string,
  patience: number,
  action: (hasWaited: boolean) => Promise<T>,
): Promise<T> {
  let begun = false
  const begin = (hasWaited: boolean) => {
    begun = true
    return action(hasWaited)
  }
  const done = await unlessBusy(name, () => begin(false))
  if (begun) return done as T
  try {
    return await navigator.locks.request(name, { signal: AbortSignal.timeout(patience) }, () => begin(true))
  } catch (error) {
    if (begun) throw error
    return action(true)
  }
}
