import styles from './AddActionTile.module.css'
import { Button } from './Button'
import { Card } from './Card'

interface Props {
  title: string
  /** What the tap does, such as "Hinzufügen". */
  action: string
  onClick: () => void
  /** Under this name analytics count its taps. */
  name?: string
  'data-key'?: string
}

/** Something that is still missing, and the way to add it. */
export const AddActionTile = ({ title, action, onClick, ...named }: Props) => (
  <Card className={styles.tile}>
    <h3>{title}</h3>
    <Button
      look="text"
      small
      data-key="customer_profile_completion_section_action_tap_gesture"
      {...named}
      aria-label={`${action}: ${title}`}
      onClick={onClick}
    >
      {action}
    </Button>
  </Card>
)
