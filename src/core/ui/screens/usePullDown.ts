import { type RefObject, useEffect, useRef } from 'react'

/** Lets the finger pull a sheet down; far or fast enough, it closes. `close` answers whether it did. */
export function usePullDown(panel: RefObject<HTMLElement | null>, close: (() => Promise<boolean>) | undefined) {
  const latest = useRef(close)
  latest.current = close
  const active = close !== undefined

  useEffect(() => {
    const element = panel.current
    if (!element || !active) return
    let start: { x: number; y: number; time: number } | null = null
    let pulled = 0

    const begin = ({ target, touches, timeStamp }: TouchEvent) => {
      const [finger] = touches
      pulled = 0
      start =
        touches.length === 1 && finger && isAtTop(target as Element, element)
          ? { x: finger.clientX, y: finger.clientY, time: timeStamp }
          : null
    }
    const move = (event: TouchEvent) => {
      const [finger] = event.touches
      if (!start || !finger) return
      const down = finger.clientY - start.y
      // Up scrolls what is inside, sideways turns its pages.
      if (!pulled && down <= Math.abs(finger.clientX - start.x)) {
        start = null
        return
      }
      event.preventDefault()
      pulled = Math.max(1, down)
      element.style.transition = 'none'
      element.style.transform = `translateY(${pulled}px)`
    }
    const end = async ({ type, timeStamp }: TouchEvent) => {
      if (!start || !pulled) return
      const fast = pulled > 24 && pulled / (timeStamp - start.time) > 0.5
      start = null
      element.style.transition = ''
      const enough = type === 'touchend' && (fast || pulled > element.offsetHeight / 3)
      if (!(enough && (await latest.current?.()))) element.style.transform = ''
    }

    element.addEventListener('touchstart', begin, { passive: true })
    element.addEventListener('touchmove', move, { passive: false })
    element.addEventListener('touchend', end)
    element.addEventListener('touchcancel', end)
    return () => {
      element.removeEventListener('touchstart', begin)
      element.removeEventListener('touchmove', move)
      element.removeEventListener('touchend', end)
      element.removeEventListener('touchcancel', end)
    }
  }, [panel, active])
}

/** Nothing between the finger and the sheet is scrolled down. */
function isAtTop(from: Element, sheet: Element) {
  for (let at: Element | null = from; at; at = at.parentElement) {
    if (at.scrollTop > 0) return false
    if (at === sheet) break
  }
  return true
}
