import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { getHelp } from '../../home/routes'
import { identifiers } from '../../identifiers/routes'
import { maintenanceScreen } from '../../maintenance/maintenanceScreen'

/** The card works all the same. */
function CardAndHelp() {
  const navigation = services.get(NavigationService)
  return (
    <>
      {services.get(VyrAuthorizationService).isAuthorized && (
        <Button
          name="maintenance_show_card_button"
          view="show_card_button"
          icon="ext/maintenance_card_icon"
          onClick={() => navigation.showSheet(identifiers)}
        >
          {t('ext.core.maintenance.show_card')}
        </Button>
      )}
      <Button
        name="maintenance_get_help_button"
        view="get_help_button"
        look="outlined"
        onClick={() => navigation.showSheet(getHelp)}
      >
        {t('ext.core.maintenance.get_help')}
      </Button>
    </>
  )
}

export const ExtMaintenanceScreen = maintenanceScreen({
  texts: 'ext.core.maintenance',
  picture: 'ext/error_large',
  actions: CardAndHelp,
})
