import styles from './FittedLinesText.module.css'

interface Props {
  children: string | null
  /** Gives the text its look. */
  className?: string
}

/** Fills the rest of its column, and shows as many lines as fit there, at least one. What doesn't fit ends in dots. */
export const FittedLinesText = ({ children, className = '' }: Props) => (
  <div className={`${styles.place} ${className}`}>
    <p>{children}</p>
  </div>
)
