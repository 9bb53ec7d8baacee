import { type FocusEvent, type ReactNode, useRef } from 'react'
import { Icon, type IconName } from './pictures/Icon'
import styles from './SwipeableRow.module.css'
import { TapArea } from './TapArea'

export interface SwipeAction {
  icon: IconName
  text: string
  /** Under this name analytics count its taps. */
  name?: string
  destructive?: boolean
  run: () => void
}

interface Props {
  actions: readonly SwipeAction[]
  /** What they are for, as every row has the same ones. */
  label: string | null
  children: ReactNode
}

/** A row of a list; swiped aside, it uncovers what can be done with it. The keyboard finds the actions behind the row. */
export function SwipeableRow({ actions, label, children }: Props) {
  const row = useRef<HTMLDivElement>(null)
  const watching = useRef(false)
  const close = () => row.current?.scrollTo({ left: 0, behavior: 'smooth' })
  /** Open, it closes as soon as the list around it scrolls. */
  const watchList = () => {
    if (watching.current || !row.current!.scrollLeft) return
    watching.current = true
    const scrolled = ({ target }: Event) => {
      if (target === row.current || (row.current && !(target as Node).contains(row.current))) return
      document.removeEventListener('scroll', scrolled, true)
      watching.current = false
      close()
    }
    document.addEventListener('scroll', scrolled, true)
  }
  /** On iPhones a tapped button takes no focus: the page around it does, and the row must stay under the finger. */
  const passed = ({ relatedTarget: next }: FocusEvent) => {
    if (next && !row.current!.contains(next) && !next.contains(row.current)) close()
  }
  if (!actions.length) return children
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only sees the focus go
    <div ref={row} className={styles.row} onScroll={watchList} onBlur={passed}>
      <div className={styles.content}>{children}</div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
      <div role="group" aria-label={label ?? undefined} className={styles.actions}>
        {actions.map(({ icon, text, name, destructive, run }) => (
          <TapArea
            key={text}
            name={name}
            className={destructive ? styles.destructive : undefined}
            onClick={() => {
              run()
              close()
            }}
          >
            <Icon name={icon} />
            {text}
          </TapArea>
        ))}
      </div>
    </div>
  )
}
