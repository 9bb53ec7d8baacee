import { PartnerCardConfig } from '../../core/configuration'
import { LauncherService } from '../../core/device/launcher'
import { services } from '../../core/services'
import { notePartnerPageOpened } from './partnerReturn'

const address = () => services.get(PartnerCardConfig).linkPage

/** Whether there is a page on which a member can link the partner's card. */
export const canLinkPartnerCard = () => address() !== ''

/** The page sends the member back with a code, and `extIdentifierAdd` links his card. */
export async function openPartnerPage() {
  await notePartnerPageOpened()
  const page = new URL(address(), location.href)
  await services.get(LauncherService).launchUrl(page, { tryDeepLinkFirst: false })
}
