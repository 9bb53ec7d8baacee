import { NetworkConnectivityService } from '../../core/device/connectivity'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Icon } from '../../core/ui/Icon'
import styles from './ConnectivitySection.module.css'
import { defineSection } from './homeSection'

export const connectivitySection = defineSection<boolean>({
  watch: () => services.get(NetworkConnectivityService).watchConnectivity(),
  body: ({ data: connected }) =>
    connected ? null : (
      <p role="status" className={styles.offline}>
        <Icon name="core/information_icon" />
        {t('core.connectivity.offline')}
      </p>
    ),
})
