import { firstValueFrom } from 'rxjs'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { guestOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { LocationsRepository } from '../locations/locationsRepository'
import { locationDetection } from '../locations/routes'
import type { PendingRefueling } from './pendingRefueling'
import { RefuelingRepository } from './refuelingRepository'
import { type RefuelingStatusArguments, refuelingAtPumpSetup, refuelingAtPumpStatus } from './routes'

const isMember = () => services.get(VyrAuthorizationService).isAuthorized

/** The refuelling that runs, if one does. */
const findPending = async () =>
  isMember() ? firstValueFrom(services.get(RefuelingRepository).watchPendingRefueling()) : null

const statusOf = ({ transactionId }: PendingRefueling): RefuelingStatusArguments => ({
  mobileTransactionId: transactionId,
  startedFromSetup: false,
})

/** What a link shows of the refuelling that runs; null: there is none, or nobody knows. */
export async function pendingStatus() {
  const pending = await findPending().catch(() => null)
  return pending && statusOf(pending)
}

/** The same as `openRefueling` for who doesn't know yet whether one runs. */
export async function openPendingOrNewRefueling() {
  const pending = await findPending()
  // What comes now takes as long as the member does.
  openRefueling(pending).catch(showErrorDialog)
}

/** The way to the pump: back to the refuelling that runs, or else to the station where the member stands. */
export async function openRefueling(pending: PendingRefueling | null) {
  const navigation = services.get(NavigationService)
  if (!isMember()) return void navigation.showSheet(guestOptions, { message: t('ext.refueling.guest.message') })
  if (pending) return navigation.pushNamed(refuelingAtPumpStatus, statusOf(pending))
  const locationId = await navigation.pushForResult(locationDetection, { showChooseButton: false })
  if (locationId === undefined) return
  const station = await firstValueFrom(services.get(LocationsRepository).location.watch(locationId))
  if (station?.code)
    await navigation.pushNamed(refuelingAtPumpSetup, {
      locationCode: station.code,
      ...(station.mobileTerminalId && { terminalCode: station.mobileTerminalId }),
    })
}
