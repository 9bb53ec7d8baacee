import { useViewKey } from '../viewKey'
import styles from './Logo.module.css'
import { Picture } from './Picture'

/** `onBlue`: on the brand's own ground, which is dark in both themes. */
export const Logo = ({ onBlue }: { onBlue?: boolean }) => (
  <Picture
    name="ext/header_logo"
    alt="Ruvo Extras"
    className={styles.logo}
    dark={onBlue}
    data-key={useViewKey('logo')}
    eager
  />
)
