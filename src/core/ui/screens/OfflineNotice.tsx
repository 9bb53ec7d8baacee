import { useEffect, useState } from 'react'
import { NetworkConnectivityService } from '../../device/connectivity'
import { services } from '../../services'
import { type TextKey, t } from '../../translations/texts'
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
  return <div role="status">{!online && <Notice text="core.connectivity.offline" />}</div>
}

/** Says that what the screen shows can't be brought up to date. */
export const OutdatedNotice = () => (
  <div role="status">
    <Notice text="core.connectivity.outdated" />
  </div>
)

const Notice = ({ text }: { text: TextKey }) => (
  <p className={styles.notice}>
    <Icon name="core/information_icon" />
    {t(text)}
  </p>
)
