import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import styles from './FadeSwitch.module.css'

interface Props {
  /** Names the step that shows: with another name, another one comes. */
  step: string | number
  /** It takes all the height that there is, and each step scrolls by itself. */
  fills?: boolean
  /** Of each step. */
  className?: string
  children: ReactNode
}

/** Shows one of several steps: the old one fades out while the new one fades in, in the same place. */
export function FadeSwitch({ step, fills = false, className, children }: Props) {
  const latest = useRef(children)
  const [shown, setShown] = useState(step)
  const [gone, setGone] = useState<{ step: string | number; content: ReactNode }>()
  if (shown !== step) {
    setShown(step)
    setGone({ step: shown, content: latest.current })
  }
  const place = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    latest.current = children
  })
  useLayoutEffect(() => {
    if (!gone) return
    // Whoever had the focus in the old step goes on in the new one.
    const [before, now] = place.current!.children as unknown as [HTMLElement, HTMLElement]
    if (before.contains(document.activeElement)) now.focus({ preventScroll: true })
    const timer = setTimeout(() => setGone(undefined), 200)
    return () => clearTimeout(timer)
  }, [gone])

  return (
    <div ref={place} className={`${styles.place} ${fills ? styles.fills : ''} ${gone ? styles.switching : ''}`}>
      {gone && (
        <div key={gone.step} className={className} inert aria-hidden="true">
          {gone.content}
        </div>
      )}
      <div key={step} className={className} tabIndex={-1}>
        {children}
      </div>
    </div>
  )
}
