import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './WalkthroughPages.module.css'

interface Props {
  page: number
  /** The finger has brought another page to the middle. */
  onPageChanged: (page: number) => void
  children: readonly ReactNode[]
}

/** The pictures, side by side: they follow the finger and the buttons. */
export function WalkthroughPages({ page, onPageChanged, children }: Props) {
  const row = useRef<HTMLDivElement>(null)
  const seen = useRef(-1)
  const heading = useRef<number | null>(null)

  useLayoutEffect(() => {
    if (seen.current === page) return
    const left = page * row.current!.clientWidth
    row.current!.scrollTo({ left, behavior: seen.current < 0 ? 'instant' : 'auto' })
    heading.current = seen.current < 0 ? null : page
    seen.current = page
  }, [page])

  const scrolled = () => {
    const { scrollLeft, clientWidth } = row.current!
    const middle = Math.round(scrollLeft / clientWidth)
    // On the way to a page that a button has chosen, those between don't count.
    if (heading.current !== null && heading.current !== middle) return
    heading.current = null
    if (middle === seen.current) return
    seen.current = middle
    onPageChanged(middle)
  }

  return (
    <div
      ref={row}
      className={styles.pages}
      data-key={useViewKey('page_view')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys turn the pages
      tabIndex={0}
      onScroll={scrolled}
      onPointerDown={() => {
        heading.current = null
      }}
    >
      {children.map((view, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they keep their places.
        <div key={at} aria-hidden={at !== page}>
          {view}
        </div>
      ))}
    </div>
  )
}
