import styles from './PageDots.module.css'
import { useViewKey } from './viewKey'

interface Props {
  count: number
  page: number
  onChoose?: (page: number) => void
  /** What stands for them in their key. */
  view?: string
  /** The keys of the dots begin so. */
  dotKey?: string
}

/** Which of several pages is in view. It says nothing to a screen reader: the pages themselves do. */
export const PageDots = ({ count, page, onChoose, view, dotKey }: Props) => (
  <div className={styles.dots} data-key={useViewKey(view) ?? 'default_indicator'} aria-hidden="true">
    {Array.from({ length: count }, (_, at) => at).map((at) => (
      <button
        key={at}
        data-key={dotKey && `${dotKey}_${at + 1}`}
        type="button"
        tabIndex={-1}
        data-current={at === page}
        onClick={() => onChoose?.(at)}
      />
    ))}
  </div>
)
