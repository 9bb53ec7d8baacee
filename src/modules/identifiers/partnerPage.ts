import { PartnerCardConfig } from '../../core/configuration'
import { LauncherService } from '../../core/device/launcher'
import { services } from '../../core/services'
import { notePartnerPageOpened } from './partnerReturn'

/** The page sends the member back with a code, and `extIdentifierAdd` links his card. */
export async function openPartnerPage() {
  // Nothing waits for it: Safari opens a window for a tap only as long as nothing was waited for since. Without the note
  // he is asked when he comes back.
  notePartnerPageOpened().catch(() => undefined)
  const page = new URL(services.get(PartnerCardConfig).linkPage, location.href)
  await services.get(LauncherService).launchUrl(page, { tryDeepLinkFirst: false })
}
