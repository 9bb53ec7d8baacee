import { useEffect, useState } from 'react'
import { type AppInfo, AppInfoService } from '../device/appInfo'
import { type DeviceInfo, DeviceInfoService } from '../device/deviceInfo'
import { services } from '../services'
import { t } from '../translations/texts'
import styles from './AppVersionView.module.css'
import { TapArea } from './TapArea'

interface Props {
  /** Shows the device's identifier too; a tap copies it in any case, for the member's letter to the support. */
  identifier?: boolean
  'data-key'?: string
}

export function AppVersionView({ identifier, ...key }: Props) {
  const [info, setInfo] = useState<readonly [AppInfo, DeviceInfo]>()
  useEffect(() => {
    const reads = [services.get(AppInfoService).getAppInfo(), services.get(DeviceInfoService).getDeviceInfo()] as const
    Promise.all(reads).then(setInfo, () => undefined)
  }, [])
  if (!info) return null
  const [{ version, build }, { deviceId }] = info
  return (
    <div {...key}>
      <TapArea
        name="device_id_copy_button"
        data-key="app_version_widget_tap_gesture"
        className={styles.version}
        onClick={() => deviceId !== undefined && navigator.clipboard.writeText(deviceId).catch(() => undefined)}
      >
        {t('core.app.version', { version, build })}
        {identifier && deviceId && <small>{deviceId}</small>}
      </TapArea>
    </div>
  )
}
