import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { t } from '../translations/texts'
import { IconButton } from './IconButton'

interface Props {
  look?: 'plain' | 'floating'
  back?: () => void
}

export const BackButton = ({ look, back = () => services.get(NavigationService).back() }: Props) => (
  <IconButton
    icon="core/back_icon"
    size={22}
    label={t('core.common.back')}
    name="back_button"
    look={look}
    onClick={() => back()}
  />
)
