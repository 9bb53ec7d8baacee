import { LauncherService } from '../../../core/device/launcher'
import { showQuestion } from '../../../core/dialogs/dialogs'
import { type Module, page, sheetPage } from '../../../core/module'
import { type LinkParts, link } from '../../../core/navigation/link'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { IdentifiersApi } from '../../identifiers/identifiersApi'
import { takePartnerReturn } from '../../identifiers/partnerReturn'
import { extIdentifierAdd, extIdentifiersSetup, identifiers } from '../../identifiers/routes'
import { ExtIdentifiersApi } from './extIdentifiersApi'

export const extIdentifiersModule: Module = {
  name: 'ext/identifiers',
  services: (services) => services.lazy(IdentifiersApi, () => new ExtIdentifiersApi()),
  pages: [
    page(extIdentifierAdd, async () => (await import('./ExtIdentifierAddScreen')).ExtIdentifierAddScreen),
    page(extIdentifiersSetup, async () => (await import('./ExtIdentifiersSetupScreen')).ExtIdentifiersSetupScreen),
  ],
  sheets: [sheetPage(identifiers, async () => (await import('./ExtIdentifiersSheet')).ExtIdentifiersSheet)],
  links: [link({ path: '/cards/add/return', opens: extIdentifierAdd, for: 'member', args: partnerCode })],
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
