import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { t } from '../translations/texts'
import styles from './BackButton.module.css'
import { Icon } from './Icon'

/** `round`: on a picture, with a ground of its own. */
export const BackButton = ({ round }: { round?: boolean }) => (
  <button
    type="button"
    className={round ? styles.round : styles.plain}
    aria-label={t('core.common.back')}
    onClick={() => services.get(NavigationService).back()}
  >
    <Icon name="core/back_icon" size={22} />
  </button>
)
