import { type RefObject, useLayoutEffect, useRef } from 'react'

/** Fades what has come in over its skeleton, and lets it grow to its height: nothing below jumps away from the finger. */
export function useGentleArrival(place: RefObject<HTMLElement | null>, busy: boolean) {
  const skeleton = useRef<{ height: number; since: number }>(undefined)
  useLayoutEffect(() => {
    const element = place.current!
    if (busy) {
      skeleton.current = { height: element.offsetHeight, since: performance.now() }
      return
    }
    const seen = skeleton.current && performance.now() - skeleton.current.since > 100
    if (!seen || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    element.animate(
      [
        { height: `${skeleton.current!.height}px`, opacity: 0, overflowY: 'clip' },
        { height: `${element.offsetHeight}px`, opacity: 1, overflowY: 'clip' },
      ],
      { duration: 200, easing: 'ease-in-out' },
    )
  }, [place, busy])
}
