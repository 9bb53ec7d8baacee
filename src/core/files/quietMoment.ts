/** For what nobody waits for: the page has nothing more urgent to do. */
export const quietMoment = () =>
  new Promise<void>((resolve) => {
    // Safari doesn't tell.
    if ('requestIdleCallback' in window) requestIdleCallback(() => resolve(), { timeout: 3000 })
    else setTimeout(resolve, 1000)
  })
