import { firstValueFrom } from 'rxjs'
import { CmsConfiguration } from '../../core/configuration'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { type CmsPageDatabaseModel, CmsPagesRepository } from './pages'

/** The address that the editors have set for a document, such as "terms"; null where it has none. */
export async function documentAddress(alias: string): Promise<string | null> {
  const { documentLinks } = services.get(CmsConfiguration)
  const parameter = Object.hasOwn(documentLinks, alias) ? documentLinks[alias] : undefined
  const address = parameter && (await services.get(ParametersService).get(parameter))
  return typeof address === 'string' && URL.canParse(address) ? address : null
}

/** A document lies at an address of its own, or else it is a page; null where there is neither. */
export async function findDocument(alias: string): Promise<{ url: string } | { page: CmsPageDatabaseModel } | null> {
  const url = await documentAddress(alias)
  if (url) return { url }
  const page = await firstValueFrom(services.get(CmsPagesRepository).watchPage(alias))
  return page && { page }
}
