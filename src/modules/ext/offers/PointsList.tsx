import { HtmlContentView } from '../../../core/ui/html/HtmlContentView'
import styles from './PointsList.module.css'

/** What the partner has to say, point by point. */
export const PointsList = ({ points }: { points: readonly string[] }) => (
  <ol className={styles.points}>
    {points.map((point, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the list is written anew as a whole
      <li key={at}>
        <HtmlContentView html={point} />
      </li>
    ))}
  </ol>
)
