import { type Module, page, sheetPage } from '../../core/module'
import { Identifier } from './identifier'
import { IdentifiersApi } from './identifiersApi'
import { IdentifiersRepository } from './identifiersRepository'
import { identifierAdd, identifierScanner } from './routes'

export const identifiersModule: Module = {
  name: 'identifiers',
  services(services) {
    services.lazy(IdentifiersRepository, () => new IdentifiersRepository())
    services.lazy(IdentifiersApi, () => new IdentifiersApi())
  },
  models: [Identifier],
  pages: [page(identifierScanner, async () => (await import('./IdentifierScannerScreen')).IdentifierScannerScreen)],
  sheets: [sheetPage(identifierAdd, async () => (await import('./IdentifierAddSheet')).IdentifierAddSheet)],
}
