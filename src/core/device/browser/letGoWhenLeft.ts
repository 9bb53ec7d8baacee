/**
 * Safari keeps a page that the member leaves for another one as it stands, with all that it reads and writes: no page would
 * get at the databases any more. So that ends as he leaves; back on the page, the app tries it again.
 */
export function letGoWhenLeft() {
  const running = new Set<IDBTransaction>()
  const { transaction } = IDBDatabase.prototype
  IDBDatabase.prototype.transaction = function (...what) {
    const begun = transaction.apply(this, what)
    running.add(begun)
    for (const end of ['complete', 'abort']) begun.addEventListener(end, () => running.delete(begun))
    return begun
  }
  addEventListener('pagehide', ({ persisted }) => {
    if (!persisted) return
    for (const one of running)
      try {
        one.abort()
      } catch {
        // It is ending by itself.
      }
  })
}
