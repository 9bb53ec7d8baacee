import { concat, debounceTime, distinctUntilChanged, map, type Observable, shareReplay, skip, take } from 'rxjs'
import { date } from '../../core/database/fields'
import { same } from '../../core/database/model'
import { DeviceInfoService } from '../../core/device/deviceInfo'
import { logger } from '../../core/device/logger'
import { RemoteConfigService } from '../../core/device/remoteConfig'
import { services } from '../../core/services'

export interface MaintenanceStatus {
  active: boolean
  title: string | null
  info: string | null
  startDate: Date | null
  endDate: Date | null
}

const log = logger('FirebaseMaintenanceProvider')
const inactive: MaintenanceStatus = { active: false, title: null, info: null, startDate: null, endDate: null }

/** What the operator's switches say. */
export function readStatus(values: Readonly<Record<string, string>>): MaintenanceStatus {
  if (!['true', '1'].includes(values.maintenance_mode ?? '')) return inactive
  return {
    active: true,
    title: values.maintenance_title || null,
    info: values.maintenance_info || null,
    startDate: readDate(values.maintenance_start_date, 'start'),
    endDate: readDate(values.maintenance_end_date, 'end'),
  }
}

function readDate(text: string | undefined, which: string) {
  if (!text) return null
  try {
    return date().read(text)
  } catch (error) {
    log.warning(`Failed to parse maintenance ${which} date: ${text} - ${error}`)
    return null
  }
}

/** Whether the operator has closed the app for a while, for everybody or for single phones. */
export class MaintenanceService {
  /** The present status at once; each change once it has lasted a second. */
  readonly status: Observable<MaintenanceStatus>

  constructor() {
    const read = services.get(RemoteConfigService).watch().pipe(map(readStatus), shareReplay(1))
    this.status = concat(read.pipe(take(1)), read.pipe(skip(1), debounceTime(1000))).pipe(
      distinctUntilChanged<MaintenanceStatus>(same),
      shareReplay(1),
    )
  }

  /** Asks for newer switches: the operator may have closed the app while it wasn't open. Waits for nothing: what is stored is in force meanwhile. */
  async refresh() {
    const config = services.get(RemoteConfigService)
    const { deviceId } = await services
      .get(DeviceInfoService)
      .getDeviceInfo()
      .catch(() => ({ deviceId: undefined }))
    if (deviceId) config.setCustomSignals({ device_id: deviceId })
    await config.fetchAndActivate({ now: true })
  }
}
