import { firstValueFrom } from 'rxjs'
import { guestOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { LocationsRepository } from '../locations/locationsRepository'
import { locationDetection } from '../locations/routes'
import type { PendingRefueling } from './pendingRefueling'
import { RefuelingRepository } from './refuelingRepository'
import { refuelingAtPumpSetup, refuelingAtPumpStatus } from './routes'

/** The same for who doesn't know yet whether one runs. */
export async function openPendingOrNewRefueling() {
  const isMember = services.get(VyrAuthorizationService).isAuthorized
  await openRefueling(isMember ? await firstValueFrom(services.get(RefuelingRepository).watchPendingRefueling()) : null)
}

/** The way to the pump: back to the refuelling that runs, or else to the station where the member stands. */
export async function openRefueling(pending: PendingRefueling | null) {
  const navigation = services.get(NavigationService)
  if (!services.get(VyrAuthorizationService).isAuthorized)
    return void navigation.showSheet(guestOptions, { message: t('ext.refueling.guest.message') })
  if (pending)
    return navigation.pushNamed(refuelingAtPumpStatus, {
      mobileTransactionId: pending.transactionId,
      startedFromSetup: false,
    })
  const locationId = await navigation.pushForResult(locationDetection, { showChooseButton: false })
  if (locationId === undefined) return
  const station = await firstValueFrom(services.get(LocationsRepository).location.watch(locationId))
  if (station?.code)
    await navigation.pushNamed(refuelingAtPumpSetup, {
      locationCode: station.code,
      ...(station.mobileTerminalId && { terminalCode: station.mobileTerminalId }),
    })
}
