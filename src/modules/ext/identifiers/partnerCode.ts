import { LauncherService } from '../../../core/device/launcher'
import { showQuestion } from '../../../core/dialogs/dialogs'
import type { LinkParts } from '../../../core/navigation/link'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { takePartnerReturn } from '../../identifiers/partnerReturn'

/** Anyone can send such a link, with the code of a card that isn't the member's: unless he comes from the app, he is asked. */
export async function partnerCode({ query }: LinkParts) {
  const code = query.get('code')
  if (!code) return null
  await services.get(LauncherService).closeInAppBrowser()
  const agreed =
    (await takePartnerReturn()) ||
    (await showQuestion({
      title: t('ext.identifiers.setup.add'),
      message: t('ext.identifiers.setup.message'),
      confirmLabel: t('ext.identifiers.setup.add'),
    }))
  return agreed ? { code } : null
}
