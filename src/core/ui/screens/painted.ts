/** Once the browser has painted what is on the page now. In the background it paints nothing, and nobody waits. */
export const painted = () =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resolve)))
    setTimeout(resolve, 200)
  })
