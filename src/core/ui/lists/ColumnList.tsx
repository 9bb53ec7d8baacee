import { type ComponentProps, useMemo, useSyncExternalStore } from 'react'
import styles from './ColumnList.module.css'
import { ItemList } from './ItemList'

// As a foldable phone is when it's open; one on its side isn't high enough.
const wide = matchMedia('(min-width: 601px) and (min-height: 601px)')
const subscribe = (changed: () => void) => {
  wide.addEventListener('change', changed)
  return () => wide.removeEventListener('change', changed)
}
const isWide = () => wide.matches

/** The cards of a list, two side by side on a large screen. */
export function ColumnList<T>({ items, id, children, gap, ...list }: ComponentProps<typeof ItemList<T>>) {
  const columns = useSyncExternalStore(subscribe, isWide) ? 2 : 1
  const rows = useMemo(
    () =>
      Array.from({ length: Math.ceil(items.length / columns) }, (_, row) =>
        items.slice(row * columns, (row + 1) * columns),
      ),
    [items, columns],
  )
  return (
    <ItemList items={rows} id={([first]) => id(first!)} gap={gap} {...list}>
      {(row) => (
        <div className={styles.row} style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))`, gap }}>
          {row.map((item) => (
            <div key={id(item)}>{children(item)}</div>
          ))}
        </div>
      )}
    </ItemList>
  )
}
