import { type TextKey, t } from '../translations/texts'
import { Button } from './Button'
import { Icon } from './pictures/Icon'
import styles from './SectionHeading.module.css'

interface Props {
  children: string
  /** How many things the section holds. */
  count?: number
  /** Opens all of them. */
  showAll?: () => void
  /** Its own word for that. */
  showAllText?: TextKey
  /** Under this name analytics count the taps on "show all". */
  name?: string
  /** That button's own key, in place of the one that its page gives it. */
  showAllKey?: string
}

export const SectionHeading = ({
  children,
  count,
  showAll,
  showAllText = 'core.common.see_all',
  name,
  showAllKey,
}: Props) => (
  <div className={styles.heading}>
    <h2>{children}</h2>
    {count !== undefined && <span className={styles.count}>{count}</span>}
    {showAll && (
      <Button
        look="text"
        name={name}
        onClick={showAll}
        aria-label={`${t(showAllText)}: ${children}`}
        {...(showAllKey && { 'data-key': showAllKey })}
      >
        {t(showAllText)}
        <Icon name="core/arrow_right_small" size={16} />
      </Button>
    )}
  </div>
)
