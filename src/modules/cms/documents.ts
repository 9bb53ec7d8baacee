import { combineLatest, from, map, type Observable, of, switchMap } from 'rxjs'
import { CmsConfiguration } from '../../core/configuration'
import { OwnLinks } from '../../core/device/links'
import { NoConnectionException, NoDataError } from '../../core/errors'
import { CmsFilesService } from '../../core/files/stores'
import { DeepLinksHandlerService } from '../../core/navigation/deepLinksHandlerService'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { prepareHtml } from '../../core/ui/html/HtmlContentView'
import { CmsPagesRepository } from './pages'
import { page } from './routes'

/** What a document screen shows: the editors' markup, a page of some web site, or a PDF. */
export type Document = { name: string } & ({ html: string; hasOwnStyle: boolean } | { address: string } | { pdf: Blob })

/**
 * The address that the editors have set for a document, such as "terms"; null where it has none. When nobody can tell, it
 * has none either, unless that `mustBeKnown`.
 */
export async function documentAddress(alias: string, { mustBeKnown = false } = {}): Promise<string | null> {
  const { documentLinks } = services.get(CmsConfiguration)
  const parameter = Object.hasOwn(documentLinks, alias) ? documentLinks[alias] : undefined
  // Mostly it has none, and the page will be wanted.
  if (parameter)
    services
      .get(CmsPagesRepository)
      .page.refreshIfOld(alias)
      .catch(() => undefined)
  const address = parameter && (await services.get(ParametersService)[mustBeKnown ? 'known' : 'get'](parameter))
  // Anything else, such as a script, would run as a part of the app.
  return typeof address === 'string' && /^https?:\/\//i.test(address) && URL.canParse(address) ? address : null
}

// Without it the page still has its words.
const prepared = () => prepareHtml().catch(() => undefined)

export function watchPage(alias: string): Observable<Document> {
  return combineLatest([services.get(CmsPagesRepository).page.watch(alias), prepared()]).pipe(
    map(([page]) => {
      if (!page) throw new NoDataError(`No page ${alias}`)
      return { name: page.name ?? '', html: page.content ?? '', hasOwnStyle: page.disableAppStyle }
    }),
  )
}

/** A document lies at an address of its own, which may be one of our pages, or else it is a page. */
export function watchDocument(alias: string): Observable<Document> {
  return from(documentAddress(alias)).pipe(
    switchMap(async (address) => ({ address, ours: address ? await pageAt(address) : alias })),
    switchMap(({ address, ours }) => {
      if (ours || !address) return watchPage(ours ?? alias)
      // A frame doesn't tell that it has nothing to show.
      if (!navigator.onLine) throw new NoConnectionException('A web page needs a network')
      return of({ name: '', address })
    }),
  )
}

/** Opens a document that is a link of the app to anything but a page; answers whether it is. */
export async function openElsewhere(alias: string) {
  const address = await documentAddress(alias)
  return !!address && !(await pageAt(address)) && !!(await services.find(OwnLinks)?.open(address))
}

async function pageAt(address: string): Promise<string | undefined> {
  const target = await services.get(DeepLinksHandlerService).resolve(address, true)
  return target !== 'log in' && target?.opens === page ? (target.args as { alias: string }).alias : undefined
}

/** A file of the editors: the last one at once, then a newer one. */
export function watchHtmlFile(fileId: string): Observable<Document> {
  return combineLatest([services.get(CmsFilesService).watch(fileId), prepared()]).pipe(
    switchMap(async ([file]) => {
      if (file.type.startsWith('application/pdf')) return { name: '', pdf: file }
      const html = await file.text()
      // One that brings no look gets the app's.
      return { name: '', html, hasOwnStyle: /<style|\sstyle=/i.test(html) }
    }),
  )
}
