import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { t } from '../translations/texts'
import styles from './BackButton.module.css'
import { IconButton } from './IconButton'

/** `round`: on a picture, with a ground of its own. */
export const BackButton = ({ round }: { round?: boolean }) => (
  <IconButton
    icon="core/back_icon"
    size={22}
    label={t('core.common.back')}
    name="back_button"
    look={round ? 'floating' : 'plain'}
    className={round ? styles.over : undefined}
    onClick={() => services.get(NavigationService).back()}
  />
)
