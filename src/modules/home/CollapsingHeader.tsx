import { type ReactNode, useEffect, useRef, useState } from 'react'
import { watchSight } from '../../core/ui/watchSight'
import styles from './CollapsingHeader.module.css'

interface Props {
  place: 'home' | 'more'
  /** What stays at the top. */
  compact?: ReactNode
  /** Runs along its lower edge. */
  edge?: ReactNode
  'data-key': string
  children: ReactNode
}

/** Scrolls away up to a line that stays. */
export function CollapsingHeader({ place, compact, edge, children, ...rest }: Props) {
  const [isGone, setGone] = useState(false)
  const bar = useRef<HTMLDivElement>(null)
  const whole = useRef<HTMLElement>(null)
  useEffect(() => {
    // Of a page that isn't shown it has no height.
    return watchSight(
      whole.current!,
      ({ isIntersecting, boundingClientRect }) => setGone(!isIntersecting && boundingClientRect.height > 0),
      `-${bar.current!.clientHeight}px 0px 0px`,
    )
  }, [])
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
