/**
 * Runs calls one after another, so that a late one never undoes a newer one; or a few at a time, so that they leave room
 * for others.
 */
export function inTurn(atOnce = 1) {
  const waiting: (() => void)[] = []
  let running = 0
  return async <T>(call: () => Promise<T>): Promise<T> => {
    if (running === atOnce) await new Promise<void>((resolve) => waiting.push(resolve))
    else running++
    try {
      return await call()
    } finally {
      const next = waiting.shift()
      // It takes over the place.
      if (next) next()
      else running--
    }
  }
}
