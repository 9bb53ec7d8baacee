import { type RefObject, useEffect, useRef } from 'react'

interface Drawing {
  /** Answers whether it did. */
  close: () => Promise<boolean>
  isLow: boolean
  /** For a sheet that can stand low: draws it up, or down again. */
  drawUp?: (isDrawnUp: boolean) => void
}

/**
 * Lets the finger draw a sheet up and down. Where it lets go, the sheet goes on to the nearest place to stand, and a quick
 * finger sends it to the next one; below the lowest place it closes.
 */
export function useDrawing(panel: RefObject<HTMLElement | null>, drawing: Drawing | undefined) {
  const latest = useRef(drawing)
  latest.current = drawing
  const active = drawing !== undefined

  useEffect(() => {
    const element = panel.current
    if (!element || !active) return
    let start: { x: number; y: number; time: number; height: number; atTop: boolean } | null = null
    let drawn = 0
    /** How high it stands at its lowest. */
    let least = element.offsetHeight

    const begin = ({ target, touches, timeStamp }: TouchEvent) => {
      // Another finger doesn't end what the first one does.
      if (touches.length > 1 && drawn) return
      const [finger] = touches
      const { isLow, drawUp } = latest.current!
      drawn = 0
      const height = element.offsetHeight
      if (isLow || !drawUp) least = height
      // In a form it scrolls: all that was typed would go with the sheet.
      const atTop = !(target as Element).closest('form') && isAtTop(target as Element, element)
      start =
        touches.length === 1 && finger ? { x: finger.clientX, y: finger.clientY, time: timeStamp, height, atTop } : null
    }
    const move = (event: TouchEvent) => {
      const [finger] = event.touches
      if (!start || !finger) return
      const up = start.y - finger.clientY
      // Else the finger scrolls what is inside, or turns its pages.
      const isOurs = Math.abs(up) > Math.abs(finger.clientX - start.x) && (up > 0 ? latest.current!.isLow : start.atTop)
      if (!drawn && !isOurs) {
        start = null
        return
      }
      event.preventDefault()
      drawn = up || 1
      const height = start.height + up
      element.style.transition = 'none'
      if (latest.current!.drawUp) element.style.setProperty('--drawn', `${Math.max(height, least)}px`)
      element.style.transform = `translateY(${Math.max(0, least - height)}px)`
    }
    const end = async ({ type, timeStamp }: TouchEvent) => {
      if (!start || !drawn) return
      const isQuick = Math.abs(drawn) > 24 && Math.abs(drawn) / (timeStamp - start.time) > 0.5
      const height = start.height + drawn
      const below = least - height
      start = null
      element.style.transition = ''
      element.style.removeProperty('--drawn')
      const { close, isLow, drawUp } = latest.current!
      const middle = (least + element.parentElement!.clientHeight) / 2
      drawUp?.(isQuick ? drawn > 0 : height > middle)
      // On a small phone a quick finger passes the low place on its way there.
      const isNext = isLow || !drawUp
      const enough = type === 'touchend' && below > 0 && ((isQuick && isNext) || below > least / 3)
      if (!(enough && (await close()))) element.style.transform = ''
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
