import { type CSSProperties, type ReactNode, useRef, useState } from 'react'
import { PageDots } from '../PageDots'
import { useViewKey } from '../viewKey'
import styles from './Carousel.module.css'

interface Props<T> {
  items: readonly T[]
  id: (item: T) => string | number
  children: (item: T) => ReactNode
  /** The share of the width that one card takes; below 1 the next one peeks in. Of halves, the third does. */
  share?: number | 'half'
  /** On a large screen, such as an open foldable's, they take half of that. */
  denser?: boolean
  /** Dots below the cards, where there are several. */
  dots?: boolean
  label: string
}

const gently = { behavior: 'smooth', block: 'nearest', inline: 'start' } as const

/** Cards in a row that the finger moves, one at a time. */
export function Carousel<T>({ items, id, children, share = 0.9, denser, dots, label }: Props<T>) {
  const [current, setCurrent] = useState(0)
  const row = useRef<HTMLUListElement>(null)
  const pages = useViewKey(dots && 'page_view')
  const scrolled = () => {
    const { scrollLeft, scrollWidth, clientWidth } = row.current!
    const way = scrollWidth - clientWidth
    const next = way > 0 ? Math.round((scrollLeft / way) * (items.length - 1)) : 0
    setCurrent(next)
  }
  const part = share !== 'half' ? (items.length > 1 ? share : 1) : items.length > 2 ? 0.465 : 0.485
  return (
    <section aria-label={label} className={`${styles.carousel} ${denser ? styles.denser : ''}`}>
      <ul
        ref={row}
        className="sideways"
        data-key={pages}
        // By itself the browser leaves a card where it shows only an edge.
        onFocus={({ target }) => target.matches(':focus-visible') && target.closest('li')?.scrollIntoView(gently)}
        onScroll={scrolled}
        style={{ '--share': `${part * 100}%` } as CSSProperties}
      >
        {items.map((item) => (
          <li key={id(item)}>{children(item)}</li>
        ))}
      </ul>
      {dots && items.length > 1 && (
        <PageDots
          count={items.length}
          page={current}
          view="page_indicator"
          onChoose={(page) => row.current!.children[page]!.scrollIntoView(gently)}
        />
      )}
    </section>
  )
}
