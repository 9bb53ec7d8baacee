import { type Module, page, sheetPage } from '../../core/module'
import { link } from '../../core/navigation/link'
import { Identifier } from './identifier'
import { IdentifiersApi } from './identifiersApi'
import { identifierAdd, identifierScanner, identifiers } from './routes'

export const identifiersModule: Module = {
  name: 'identifiers',
  services(services) {
    services.lazy(IdentifiersApi, () => new IdentifiersApi())
  },
  models: [Identifier],
  pages: [page(identifierScanner, async () => (await import('./IdentifierScannerScreen')).IdentifierScannerScreen)],
  sheets: [
    sheetPage(identifiers, async () => (await import('./IdentifiersSheet')).IdentifiersSheet),
    sheetPage(identifierAdd, async () => (await import('./IdentifierAddSheet')).IdentifierAddSheet),
  ],
  links: [link({ path: '/cards', opens: identifiers, for: 'member' })],
}
