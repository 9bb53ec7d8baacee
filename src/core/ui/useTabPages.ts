import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'

interface Pages<T extends string> {
  names: readonly T[]
  chosen: T
  choose: (name: T) => void
}

/** From there the phone's own way back begins. */
const edge = 24

/**
 * Makes pages of what stands under a strip of tabs: the finger turns them, and each is found again as far down as it was
 * left.
 */
export function useTabPages<T extends string>(strip: RefObject<HTMLElement | null>, pages: Pages<T>) {
  const latest = useRef(pages)
  const places = useRef(new Map<string, number>())
  const { chosen } = pages

  useLayoutEffect(() => {
    const hasTurned = latest.current.chosen !== chosen
    latest.current = pages
    const page = pageOf(strip.current!)
    if (hasTurned && page) page.scrollTop = places.current.get(chosen) ?? 0
  })

  useEffect(() => {
    const page = pageOf(strip.current!)
    // Tabs within a page turn what stands beside them.
    const touched = page ?? strip.current!.parentElement!
    let start: { x: number; y: number; time: number } | null = null
    let moved = 0
    const neighbour = () => {
      const { names, chosen } = latest.current
      return names[names.indexOf(chosen) - Math.sign(moved)]
    }

    const scrolled = () => places.current.set(latest.current.chosen, page!.scrollTop)
    const begin = ({ target, touches, timeStamp }: TouchEvent) => {
      const { clientX: x, clientY: y } = touches[0]!
      moved = 0
      const free = touches.length === 1 && x > edge && x < innerWidth - edge && !isSwiped(target as Element, touched)
      start = free ? { x, y, time: timeStamp } : null
    }
    const move = (event: TouchEvent) => {
      if (!start) return
      const { clientX, clientY } = event.touches[0]!
      const x = clientX - start.x
      if (!moved && Math.abs(x) <= Math.abs(clientY - start.y)) {
        start = null
        return
      }
      event.preventDefault()
      moved = x
      touched.style.transform = `translateX(${neighbour() ? x : x / 4}px)`
    }
    const end = ({ type, timeStamp }: TouchEvent) => {
      if (!start || !moved) return
      const far = Math.abs(moved)
      const fast = far > 24 && far / (timeStamp - start.time) > 0.5
      const next = type === 'touchend' && (fast || far > touched.clientWidth / 3) ? neighbour() : undefined
      start = null
      touched.style.transform = ''
      // The next page comes in beside the finger.
      const from = next ? moved - Math.sign(moved) * touched.clientWidth : moved
      if (next) latest.current.choose(next)
      if (!matchMedia('(prefers-reduced-motion: reduce)').matches)
        touched.animate([{ transform: `translateX(${from}px)` }, { transform: 'none' }], {
          duration: 200,
          easing: 'ease-out',
        })
    }

    page?.addEventListener('scroll', scrolled, { passive: true })
    touched.addEventListener('touchstart', begin, { passive: true })
    touched.addEventListener('touchmove', move, { passive: false })
    touched.addEventListener('touchend', end)
    touched.addEventListener('touchcancel', end)
    return () => {
      page?.removeEventListener('scroll', scrolled)
      touched.removeEventListener('touchstart', begin)
      touched.removeEventListener('touchmove', move)
      touched.removeEventListener('touchend', end)
      touched.removeEventListener('touchcancel', end)
    }
  }, [strip])
}

/** What scrolls under the bar that the tabs stand in. */
const pageOf = (strip: HTMLElement) => strip.closest('header')?.nextElementSibling as HTMLElement | null | undefined

/** The finger moves something else there: a carousel, a slider, a map. */
function isSwiped(from: Element, page: Element) {
  for (let at: Element | null = from; at && at !== page; at = at.parentElement) {
    const { overflowX, touchAction } = getComputedStyle(at)
    if (at.matches('[type=range]') || touchAction === 'none') return true
    if (at.scrollWidth > at.clientWidth && (overflowX === 'auto' || overflowX === 'scroll')) return true
  }
  return false
}
