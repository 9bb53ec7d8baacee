import { formatDateTime } from '../../../core/format/dates'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { StateView } from '../../../core/ui/screens/StateView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { getHelp } from '../../home/routes'
import { identifiers } from '../../identifiers/routes'
import { MaintenanceService, type MaintenanceStatus } from '../../maintenance/maintenanceService'

class ExtMaintenanceScreenModel extends VyrScreenModel {
  status: MaintenanceStatus | null = null

  override load() {
    this.watch(services.get(MaintenanceService).status, (status) => {
      // Once it is over, the session leads back into the app.
      if (status.active) this.status = status
    })
  }

  get message() {
    const { info, startDate, endDate } = this.status ?? {}
    return [
      info ?? t('ext.core.maintenance.in_progress'),
      startDate && t('ext.core.maintenance.start_time', { date: formatDateTime(startDate) }),
      endDate && t('ext.core.maintenance.end_time', { date: formatDateTime(endDate) }),
    ]
      .filter(Boolean)
      .join('\n')
  }
}

/** The app is closed for a while; the card works all the same. */
export const ExtMaintenanceScreen = defineScreen({
  model: () => new ExtMaintenanceScreenModel(),
  title: 'ext.core.maintenance.title',
  public: true,
  kind: 'detail',
  body: ({ model }) => {
    const navigation = services.get(NavigationService)
    return (
      <StateView
        picture="ext/error_large"
        title={model.status?.title ?? t('ext.core.maintenance.title')}
        message={model.message}
      >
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
      </StateView>
    )
  },
})
