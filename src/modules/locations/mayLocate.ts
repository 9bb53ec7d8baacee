import { canBeAsked, GeolocatorService } from '../../core/device/geolocator'
import { LauncherService } from '../../core/device/launcher'
import { inShell } from '../../core/device/shell/inShell'
import { showErrorDialog, showQuestion } from '../../core/dialogs/dialogs'
import { ToldException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'

/** Whether the member lets the app know where he is. He is asked, and where he has refused for good, shown the way back. */
export async function mayLocate() {
  const geolocator = services.get(GeolocatorService)
  const before = await geolocator.checkPermission()
  const permission = canBeAsked(before) ? await geolocator.requestPermission() : before
  if (permission === 'granted') return true
  const words = `core.geolocator.permission.${permission === 'off' ? 'disabled' : 'denied'}` as const
  const [title, message] = [t(`${words}.title`), t(`${words}.message`)]
  // A browser opens no settings.
  if (!inShell) await showErrorDialog(new ToldException(message), { title })
  else if (
    await showQuestion({ title, message, confirmLabel: t(`${words}.settings`), cancelLabel: t(`${words}.cancel`) })
  ) {
    if (permission === 'off') await geolocator.openLocationSettings()
    else await services.get(LauncherService).openAppSettings()
  }
  return false
}
