import { useLayoutEffect, useRef, useState } from 'react'

const spread = ([one, other]: TouchList) => Math.hypot(one!.clientX - other!.clientX, one!.clientY - other!.clientY)

/** Two fingers enlarge what scrolls in the place, up to `most` times; what lies between them stays there. */
export function usePinch(most: number) {
  const place = useRef<HTMLDivElement>(null)
  const [zoom, setZoom] = useState(1)
  const now = useRef({ zoom: 1, factor: 1, x: 0, y: 0 })

  useLayoutEffect(() => {
    const box = place.current
    if (!box) return
    let start: { spread: number; zoom: number } | undefined
    const begin = ({ touches }: TouchEvent) => {
      start = touches.length === 2 ? { spread: spread(touches), zoom: now.current.zoom } : undefined
    }
    const move = (event: TouchEvent) => {
      if (!start || event.touches.length !== 2) return
      event.preventDefault()
      const next = Math.min(most, Math.max(1, (start.zoom * spread(event.touches)) / start.spread))
      const { left, top } = box.getBoundingClientRect()
      const [one, other] = event.touches
      now.current = {
        zoom: next,
        factor: next / now.current.zoom,
        x: (one!.clientX + other!.clientX) / 2 - left,
        y: (one!.clientY + other!.clientY) / 2 - top,
      }
      setZoom(next)
    }
    box.addEventListener('touchstart', begin)
    box.addEventListener('touchmove', move, { passive: false })
    return () => {
      box.removeEventListener('touchstart', begin)
      box.removeEventListener('touchmove', move)
    }
  }, [most])

  // biome-ignore lint/correctness/useExhaustiveDependencies: after each change of the size
  useLayoutEffect(() => {
    const { factor, x, y } = now.current
    place.current?.scrollTo({
      left: (place.current.scrollLeft + x) * factor - x,
      top: (place.current.scrollTop + y) * factor - y,
      behavior: 'instant',
    })
  }, [zoom])

  return [place, zoom] as const
}
