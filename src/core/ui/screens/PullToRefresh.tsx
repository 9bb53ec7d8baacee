import { createContext, type ReactNode, type TouchEvent, useEffect, useRef, useState } from 'react'
import { Icon } from '../pictures/Icon'
import styles from './PullToRefresh.module.css'

const enough = 64

/** How far the member pulls the page beyond its top, in pixels. */
export const Pulled = createContext(0)

/** The scrolling part of a screen; pulled down at its top, it fetches anew, if it can. */
export function PullToRefresh({ refresh, children }: { refresh?: () => Promise<void>; children: ReactNode }) {
  const [pulled, setPulled] = useState(0)
  const [running, setRunning] = useState(false)
  const start = useRef<{ x: number; y: number } | null>(null)
  // A quick finger is up before the page has drawn how far it went.
  const distance = useRef(0)

  const begin = ({ currentTarget, touches }: TouchEvent) => {
    const finger = touches[0]!
    start.current =
      refresh && currentTarget.scrollTop <= 0 && !running ? { x: finger.clientX, y: finger.clientY } : null
  }
  const move = ({ touches }: TouchEvent) => {
    if (!start.current) return
    const finger = touches[0]!
    const [x, y] = [finger.clientX - start.current.x, finger.clientY - start.current.y]
    // Sideways the finger means a carousel, upwards it scrolls.
    if (!distance.current && (y < 0 || Math.abs(x) > y)) start.current = null
    // Half as far as the finger, so that it feels like a spring.
    else pull(Math.min(Math.max(0, y / 2), 96))
  }
  const pull = (pixels: number) => {
    distance.current = pixels
    setPulled(pixels)
  }
  const cancel = () => {
    start.current = null
    pull(0)
  }
  const end = async () => {
    const far = distance.current >= enough
    cancel()
    if (!far || !refresh) return
    setRunning(true)
    await refresh()
    setRunning(false)
  }

  // Where nothing in it takes the focus, it does, so that the keyboard can scroll.
  const place = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const has = place.current!.querySelector('a, button:not(:disabled), input, iframe, [tabindex="0"]')
    if (has) place.current!.removeAttribute('tabindex')
    else place.current!.tabIndex = 0
  })

  const shown = running ? enough : pulled
  return (
    <div
      ref={place}
      className={styles.scroll}
      onTouchStart={begin}
      onTouchMove={move}
      onTouchEnd={end}
      onTouchCancel={cancel}
    >
      {shown > 0 && (
        <div
          className={`${styles.sign} ${running ? styles.running : ''}`}
          style={{ transform: `translateY(${shown - 44}px) rotate(${shown * 4}deg)` }}
        >
          <Icon name="core/reload" />
        </div>
      )}
      <Pulled value={pulled}>{children}</Pulled>
    </div>
  )
}
