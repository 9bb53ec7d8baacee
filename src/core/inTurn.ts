/** Runs calls one after another, so that a late one never undoes a newer one. */
export function inTurn() {
  let last: Promise<unknown> = Promise.resolve()
  return <T>(call: () => Promise<T>): Promise<T> => {
    const run = last.then(call, call)
    last = run
    return run
  }
}
