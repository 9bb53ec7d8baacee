import { type ReactNode, type TouchEvent, useRef, useState } from 'react'
import { Icon } from './Icon'
import styles from './PullToRefresh.module.css'

const enough = 64

/** The scrolling part of a screen; pulled down at its top, it fetches anew, if it can. */
export function PullToRefresh({ refresh, children }: { refresh?: () => Promise<void>; children: ReactNode }) {
  const [pulled, setPulled] = useState(0)
  const [running, setRunning] = useState(false)
  const start = useRef<number | null>(null)

  const begin = ({ currentTarget, touches }: TouchEvent) => {
    start.current = refresh && currentTarget.scrollTop <= 0 && !running ? touches[0]!.clientY : null
  }
  const move = ({ touches }: TouchEvent) => {
    // Half as far as the finger, so that it feels like a spring.
    if (start.current !== null) setPulled(Math.min(Math.max(0, (touches[0]!.clientY - start.current) / 2), 96))
  }
  const cancel = () => {
    start.current = null
    setPulled(0)
  }
  const end = async () => {
    cancel()
    if (pulled < enough || !refresh) return
    setRunning(true)
    // What was there stays: a failed refresh only ends.
    await refresh().catch(() => undefined)
    setRunning(false)
  }

  const shown = running ? enough : pulled
  return (
    <div className={styles.scroll} onTouchStart={begin} onTouchMove={move} onTouchEnd={end} onTouchCancel={cancel}>
      {shown > 0 && (
        <div
          className={`${styles.sign} ${running ? styles.running : ''}`}
          style={{ transform: `translateY(${shown - 44}px) rotate(${shown * 4}deg)` }}
        >
          <Icon name="core/reload" />
        </div>
      )}
      {children}
    </div>
  )
}
