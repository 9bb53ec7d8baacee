import type { ComponentType } from 'react'
import { formatDateTime } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { PictureName } from '../../core/ui/pictures/Picture'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { MaintenanceService, type MaintenanceStatus } from './maintenanceService'

interface Edition {
  texts: 'core.maintenance' | 'ext.core.maintenance'
  picture: PictureName
  /** What works all the same. */
  actions?: ComponentType
}

class MaintenanceScreenModel extends VyrScreenModel {
  status: MaintenanceStatus | null = null

  override load() {
    this.watch(services.get(MaintenanceService).status, (status) => {
      // Once it is over, the session leads back into the app.
      if (status.active) this.status = status
    })
  }
}

/** The app is closed for a while. */
export const maintenanceScreen = ({ texts, picture, actions: Actions }: Edition) =>
  defineScreen({
    model: () => new MaintenanceScreenModel(),
    title: `${texts}.title`,
    public: true,
    kind: 'detail',
    body: ({ model }) => {
      const { title, info, startDate, endDate } = model.status ?? {}
      return (
        <StateView
          picture={picture}
          title={title ?? t(`${texts}.title`)}
          message={info ?? t(`${texts}.in_progress`)}
          lines={{
            start_date: startDate ? t(`${texts}.start_time`, { date: formatDateTime(startDate) }) : null,
            end_date: endDate ? t(`${texts}.end_time`, { date: formatDateTime(endDate) }) : null,
          }}
        >
          {Actions && <Actions />}
        </StateView>
      )
    },
  })

export const MaintenanceScreen = maintenanceScreen({ texts: 'core.maintenance', picture: 'core/error_large' })
