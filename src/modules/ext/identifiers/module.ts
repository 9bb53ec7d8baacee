import { LauncherService } from '../../../core/device/launcher'
import { showQuestion } from '../../../core/dialogs/dialogs'
import { type Module, sheetPage } from '../../../core/module'
import { type LinkParts, link } from '../../../core/navigation/link'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { takePartnerReturn } from '../../identifiers/partnerReturn'
import { extIdentifierAdd, identifiers } from '../../identifiers/routes'

export const extIdentifiersModule: Module = {
  name: 'ext/identifiers',
  sheets: [sheetPage(identifiers, async () => (await import('./ExtIdentifiersSheet')).ExtIdentifiersSheet)],
  links: [
    link({ path: '/cards', opens: identifiers, for: 'member' }),
    link({ path: '/cards/add/return', opens: extIdentifierAdd, for: 'member', args: partnerCode }),
  ],
}

/** Anyone can send such a link, with the code of a card that isn't the member's: unless he comes from the app, he is asked. */
async function partnerCode({ query }: LinkParts) {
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
