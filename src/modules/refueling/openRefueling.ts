import { firstValueFrom } from 'rxjs'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { checkMember } from '../../core/navigation/checkMember'
import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { type LocationDetectionArguments, locationDetection } from '../locations/routes'
import type { PendingRefueling } from './pendingRefueling'
import { RefuelingRepository } from './refuelingRepository'
import { refuelingAtPumpSetup, refuelingInit } from './routes'
import { pageOf } from './runningRefueling'

export const isMember = () => services.get(VyrAuthorizationService).isAuthorized

const findPending = async () =>
  isMember() ? firstValueFrom(services.get(RefuelingRepository).watchPendingRefueling()) : null

/** The arguments for a link to this page, if the refuelling that runs goes on there. */
export const runningOn =
  <A>(route: Route<A, unknown>) =>
  async () => {
    const pending = await findPending().catch(() => null)
    const page = pending?.isRunning && pageOf(pending)
    return page && page.route.name === route.name ? (page.args as A) : null
  }

/** The same as `openRefueling` for who doesn't know yet whether one runs. */
export async function openPendingOrNewRefueling() {
  const pending = await findPending()
  // What comes now takes as long as the member does.
  openRefueling(pending).catch(showErrorDialog)
}

/**
 * The way to the pump: back to the refuelling that runs, or else to the station where the member stands. What is still to
 * be paid at the till comes over the choice between both: he may have paid it in cash.
 */
export async function openRefueling(pending: PendingRefueling | null) {
  const navigation = services.get(NavigationService)
  if (!checkMember(t('ext.refueling.guest.message'))) return
  if (pending) return void (await navigation.openPage(pending.isRunning ? pageOf(pending) : { route: refuelingInit }))
  await beginAtPump({ showChooseButton: false })
}

/** From the station where the member stands to its pumps. */
export async function beginAtPump(detection: LocationDetectionArguments) {
  const navigation = services.get(NavigationService)
  // It comes while the phone looks where it is.
  navigation.prepare(refuelingAtPumpSetup)
  const station = await navigation.pushForResult(locationDetection, detection)
  if (station?.code)
    await navigation.pushNamed(refuelingAtPumpSetup, {
      locationCode: station.code,
      ...(station.mobileTerminalId && { terminalCode: station.mobileTerminalId }),
    })
}
