import { InAppReview } from '@capacitor-community/in-app-review'
import {
  AppUpdate,
  AppUpdateAvailability,
  AppUpdateResultCode,
  FlexibleUpdateInstallStatus,
} from '@capawesome/capacitor-app-update'
import { filter, firstValueFrom, map, merge, take } from 'rxjs'
import { AppStoreLookupConfig } from '../../configuration'
import { services } from '../../services'
import type { AppStore } from '../appStore'
import { isAndroid } from './isAndroid'
import { events } from './shellEvents'

const ended: readonly FlexibleUpdateInstallStatus[] = [
  FlexibleUpdateInstallStatus.DOWNLOADED,
  FlexibleUpdateInstallStatus.FAILED,
  FlexibleUpdateInstallStatus.CANCELED,
]

/** Only Google's store updates an app from within; on iOS the member goes to the store's page. */
export const shellStore: AppStore = {
  async hasUpdate() {
    const { country, appleId } = services.get(AppStoreLookupConfig)
    // Nobody is told of what he can't get.
    if (!isAndroid() && !appleId) return false
    const { updateAvailability } = await AppUpdate.getAppUpdateInfo({ country })
    return updateAvailability === AppUpdateAvailability.UPDATE_AVAILABLE
  },
  updateNow: async () => {
    if (isAndroid()) await AppUpdate.performImmediateUpdate()
  },
  async fetchUpdate() {
    if (!isAndroid()) {
      await AppUpdate.openAppStore({ appId: services.get(AppStoreLookupConfig).appleId })
      return false
    }
    const states = events<{ installStatus: FlexibleUpdateInstallStatus }>((listen) =>
      AppUpdate.addListener('onFlexibleUpdateStateChange', listen),
    ).pipe(
      map(({ installStatus }) => installStatus),
      filter((status) => ended.includes(status)),
    )
    const refused = events<FlexibleUpdateInstallStatus>(async (tell) => {
      const { code } = await AppUpdate.startFlexibleUpdate()
      if (code !== AppUpdateResultCode.OK) tell(FlexibleUpdateInstallStatus.CANCELED)
      return { remove: async () => {} }
    })
    return (await firstValueFrom(merge(states, refused).pipe(take(1)))) === FlexibleUpdateInstallStatus.DOWNLOADED
  },
  installUpdate: () => AppUpdate.completeFlexibleUpdate(),
  requestReview: async () => {
    await InAppReview.requestReview()
    return true
  },
}
