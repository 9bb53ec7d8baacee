import { type ReactNode, useEffect, useRef, useState } from 'react'
import { watchGone } from '../../core/ui/watchSight'
import styles from './MenuHeader.module.css'

interface Props {
  place: 'home' | 'more'
  /** What stays at the top. */
  compact?: ReactNode
  /** Runs along its lower edge. */
  edge?: ReactNode
  'data-key': string
  children: ReactNode
}

/** The head of a tab, which scrolls away up to a line that stays. */
export function MenuHeader({ place, compact, edge, children, ...rest }: Props) {
  const [isGone, setGone] = useState(false)
  const bar = useRef<HTMLDivElement>(null)
  const whole = useRef<HTMLElement>(null)
  useEffect(() => watchGone(whole.current!, setGone, `-${bar.current!.clientHeight}px 0px 0px`), [])
  return (
    <>
      <div className={styles.stays}>
        <div ref={bar} className={styles.bar} inert={!isGone}>
          {compact}
        </div>
      </div>
      <header ref={whole} className={`${styles.header} ${styles[place]}`} {...rest}>
        <div className={styles.card}>{children}</div>
        {edge}
      </header>
    </>
  )
}
