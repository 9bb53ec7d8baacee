import { type RefObject, useLayoutEffect, useRef } from 'react'

/**
 * Fades what has come in over its skeleton, and lets the place grow or shrink to its height: nothing jumps away from the
 * finger. Where the skeleton's height is known, it needn't be measured.
 */
export function useGentleArrival(place: RefObject<HTMLElement | null>, busy: boolean, skeletonHeight?: number) {
  const skeleton = useRef({ since: 0, height: 0 })
  useLayoutEffect(() => {
    const element = place.current!
    if (busy) {
      skeleton.current = { since: performance.now(), height: skeletonHeight ?? element.offsetHeight }
      return
    }
    const { since, height } = skeleton.current
    const seen = since && performance.now() - since > 100
    if (!seen || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    element.animate(
      [
        { height: `${height}px`, opacity: 0, overflowY: 'clip' },
        // What is longer than the screen would be there at once.
        { height: `${Math.min(element.offsetHeight, innerHeight)}px`, opacity: 1, overflowY: 'clip' },
      ],
      { duration: 200, easing: 'ease-in-out' },
    )
  }, [place, busy, skeletonHeight])
}
