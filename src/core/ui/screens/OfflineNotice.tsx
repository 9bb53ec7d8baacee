import { useEffect, useState } from 'react'
import { NetworkConnectivityService } from '../../device/connectivity'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { Icon } from '../pictures/Icon'
import styles from './OfflineNotice.module.css'

/** Says that the phone has no connection, as long as that is so. */
export function OfflineNotice() {
  const [online, setOnline] = useState(true)
  useEffect(() => {
    const watching = services
      .get(NetworkConnectivityService)
      .watchConnectivity()
      // Nobody is told to look after a connection that may be fine.
      .subscribe({ next: setOnline, error: () => setOnline(true) })
    return () => watching.unsubscribe()
  }, [])
  return (
    <div role="status">
      {!online && (
        <p className={styles.notice}>
          <Icon name="core/information_icon" />
          {t('core.connectivity.offline')}
        </p>
      )}
    </div>
  )
}
