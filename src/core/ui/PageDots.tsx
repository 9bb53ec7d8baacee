import styles from './PageDots.module.css'

/** Which of several pages is in view. It says nothing to a screen reader: the pages themselves do. */
export const PageDots = ({ count, page }: { count: number; page: number }) => (
  <div className={styles.dots} aria-hidden="true">
    {Array.from({ length: count }, (_, at) => at).map((at) => (
      <i key={at} data-current={at === page} />
    ))}
  </div>
)
