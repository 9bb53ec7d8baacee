import styles from './AddTile.module.css'
import { Icon } from './pictures/Icon'
import { TapArea } from './TapArea'

interface Props {
  children: string
  onClick: () => void
  /** Under this name analytics count its taps. */
  name?: string
}

/** Adds something, in the place where it will stand. */
export const AddTile = ({ children, onClick, name }: Props) => (
  <TapArea name={name} className={styles.tile} onClick={() => onClick()}>
    <svg aria-hidden="true" className={styles.edge}>
      <rect />
    </svg>
    <Icon name="core/add_icon" />
    {children}
  </TapArea>
)
