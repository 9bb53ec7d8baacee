import { createContext, type ReactNode, useContext, useEffect, useRef } from 'react'
import { watchGone } from '../watchSight'
import styles from './ScreenHead.module.css'

/** Tells the screen whether its head is scrolled away: then the bar says what the page is about. */
export const HeadMoved = createContext((_isGone: boolean) => {})

/** What a page is about, in a row above its cards. */
export function ScreenHead({ children }: { children: ReactNode }) {
  const head = useRef<HTMLElement>(null)
  const moved = useContext(HeadMoved)
  useEffect(() => watchGone(head.current!, moved), [moved])
  return (
    <header ref={head} className={styles.head}>
      {children}
    </header>
  )
}
