import { type RefObject, useLayoutEffect, useRef } from 'react'

/** Fades what has come in over its skeleton, and lets it grow to its height: nothing below jumps away from the finger. */
export function useGentleArrival(place: RefObject<HTMLElement | null>, busy: boolean, skeletonHeight: number) {
  const busySince = useRef(0)
  useLayoutEffect(() => {
    const element = place.current!
    if (busy) {
      busySince.current = performance.now()
      return
    }
    const seen = busySince.current && performance.now() - busySince.current > 100
    if (!seen || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    element.animate(
      [
        { height: `${skeletonHeight}px`, opacity: 0, overflowY: 'clip' },
        { height: `${element.offsetHeight}px`, opacity: 1, overflowY: 'clip' },
      ],
      { duration: 200, easing: 'ease-in-out' },
    )
  }, [place, busy, skeletonHeight])
}
