import styles from './TagChip.module.css'

/** What an offer, a station or a lottery is tagged with, by the tag's name. */
export const TagChip = ({ children }: { children: string }) => <span className={styles.chip}>#{children}</span>
