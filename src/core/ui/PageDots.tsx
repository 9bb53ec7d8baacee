import styles from './PageDots.module.css'

interface Props {
  count: number
  page: number
  onChoose?: (page: number) => void
}

/** Which of several pages is in view. It says nothing to a screen reader: the pages themselves do. */
export const PageDots = ({ count, page, onChoose }: Props) => (
  <div className={styles.dots} aria-hidden="true">
    {Array.from({ length: count }, (_, at) => at).map((at) => (
      <button key={at} type="button" tabIndex={-1} data-current={at === page} onClick={() => onChoose?.(at)} />
    ))}
  </div>
)
