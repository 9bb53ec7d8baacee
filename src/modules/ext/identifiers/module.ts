import { type Module, page, sheetPage } from '../../../core/module'
import { link } from '../../../core/navigation/link'
import { IdentifiersApi } from '../../identifiers/identifiersApi'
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
  links: [
    link({
      path: '/cards/add/return',
      opens: extIdentifierAdd,
      for: 'member',
      args: async (parts) => (await import('./partnerCode')).partnerCode(parts),
    }),
  ],
}
