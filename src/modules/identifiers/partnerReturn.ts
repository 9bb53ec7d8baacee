import { PreferencesService } from '../../core/device/storage'
import { services } from '../../core/services'

const entry = 'PartnerPageOpened'
const patience = 30 * 60_000

/** The app has just sent the member to the partner's page: his return needs no question. */
export const notePartnerPageOpened = () => services.get(PreferencesService).set(entry, Date.now())

/** Whether a return is expected; each opening answers for one. */
export async function takePartnerReturn() {
  const preferences = services.get(PreferencesService)
  const opened = (await preferences.get(entry)) ?? 0
  await preferences.set(entry, null)
  return Date.now() - opened < patience
}
