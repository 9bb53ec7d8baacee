/**
 * Tells whether an element is in sight, at first and at each change; gives the way to stop. A busy phone tells several
 * changes together: the last one holds.
 */
export function watchSight(element: Element, tell: (sight: IntersectionObserverEntry) => void, rootMargin?: string) {
  const observer = new IntersectionObserver((changes) => tell(changes.at(-1)!), { rootMargin })
  observer.observe(element)
  return () => observer.disconnect()
}

/** Tells whether the member has scrolled an element away. Of a page that isn't shown it has no height. */
export const watchGone = (element: Element, tell: (isGone: boolean) => void, rootMargin?: string) =>
  watchSight(
    element,
    ({ isIntersecting, boundingClientRect }) => tell(!isIntersecting && boundingClientRect.height > 0),
    rootMargin,
  )
