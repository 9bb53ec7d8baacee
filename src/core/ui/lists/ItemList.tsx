import { useVirtualizer } from '@tanstack/react-virtual'
import { memo, type ReactNode, useCallback, useLayoutEffect, useRef, useState } from 'react'
import { useViewKey } from '../viewKey'
import styles from './ItemList.module.css'

interface Props<T> {
  items: readonly T[]
  id: (item: T) => string | number
  children: (item: T) => ReactNode
  /** Between the rows. */
  gap?: number
  /** About how high a row is, before it has been seen. */
  rowHeight?: number
  /** What its rows are, for a screen reader. */
  label?: string
  /** What stands for it in its key. */
  view?: string
}

/** Rows that all fit into the page don't need the counting. */
const few = 40

/** The rows of a list, however many: only those near the window are in the page. */
export const ItemList = <T,>(props: Props<T>) =>
  props.items.length > few ? <LongList {...props} /> : <ShortList {...props} />

const ShortList = <T,>({ items, id, children, gap = 0, label, view = 'list' }: Props<T>) => (
  <ul className={styles.list} style={{ gap }} aria-label={label} data-key={useViewKey(view)}>
    {items.map((item) => (
      <li key={id(item)}>{children(item)}</li>
    ))}
  </ul>
)

function LongList<T>({ items, id, children, gap = 0, rowHeight = 64, label, view = 'list' }: Props<T>) {
  const key = useViewKey(view)
  const list = useRef<HTMLUListElement>(null)
  const [{ scroller, above }, setPlace] = useState<{ scroller: HTMLElement | null; above: number }>({
    scroller: null,
    above: 0,
  })
  // What stands above the list on its page can change its height.
  useLayoutEffect(() => {
    const scroller = scrollerOf(list.current!)
    const measure = () => {
      const above =
        list.current!.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop
      setPlace((place) => (place.scroller === scroller && place.above === above ? place : { scroller, above }))
    }
    measure()
    const observer = new ResizeObserver(measure)
    for (const part of scroller.children) observer.observe(part)
    return () => observer.disconnect()
  }, [])

  // With another function it would count all rows anew, at each step of the scrolling.
  const getItemKey = useCallback((at: number) => id(items[at]!), [id, items])
  const rows = useVirtualizer({
    count: items.length,
    getScrollElement: () => scroller,
    estimateSize: () => rowHeight,
    getItemKey,
    scrollMargin: above,
    overscan: 8,
    gap,
  })
  return (
    <ul ref={list} className={styles.long} style={{ height: rows.getTotalSize() }} aria-label={label} data-key={key}>
      {rows.getVirtualItems().map(({ index, key, start }) => (
        <li
          key={key}
          ref={rows.measureElement}
          data-index={index}
          aria-setsize={items.length}
          aria-posinset={index + 1}
          style={{ transform: `translateY(${start - above}px)` }}
        >
          <Row item={items[index]!}>{children as (item: unknown) => ReactNode}</Row>
        </li>
      ))}
    </ul>
  )
}

/** Scrolling draws none of those again that are there. */
const Row = memo(({ item, children }: { item: unknown; children: (item: unknown) => ReactNode }) => children(item))

function scrollerOf(element: HTMLElement): HTMLElement {
  const parent = element.parentElement
  if (!parent) return document.documentElement
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : scrollerOf(parent)
}
