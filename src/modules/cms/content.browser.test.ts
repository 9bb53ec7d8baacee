import { firstValueFrom } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppConfig, CmsConfiguration } from '../../core/configuration'
import { CmsLanguagesConfigurationDatabaseModel, cmsLanguageIsoCode } from '../../core/content/languages'
import { CmsLanguagesRepository } from '../../core/content/languagesRepository'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { DeepLinksHandlerService } from '../../core/navigation/deepLinksHandlerService'
import { ApiClient } from '../../core/network/apiClient'
import { RequestHeadersService } from '../../core/network/requestHeaders'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { watchDocument } from './documents'
import { CmsFaqsRepository } from './faqs'
import { cmsModule } from './module'
import { CmsNavigationsRepository } from './navigations'
import { CmsPagesRepository } from './pages'

const database = new IndexedDatabase(
  new ModelRegistry([DatabaseUpdateDatabaseModel, CmsLanguagesConfigurationDatabaseModel, ...cmsModule.models!]),
)
const fetch = vi.spyOn(window, 'fetch')

beforeEach(async () => {
  services.lazy(AppConfig, () => new AppConfig())
  services.lazy(CmsConfiguration, () => new CmsConfiguration({ baseUrl: 'https://cms.example' }))
  services.lazy(DatabaseService, () => database)
  services.lazy(RequestHeadersService, () => new RequestHeadersService())
  services.lazy(ApiClient, () => new ApiClient())
  await database.init('key', async () => 'key')
})
afterEach(() => database.reset())

const answer = (data: unknown, status = 200) => fetch.mockResolvedValueOnce(Response.json(data, { status }))

test('a menu leaves out drafts at both levels, and finds properties by name', async () => {
  answer({
    alias: 'more_menu',
    navigationItems: [
      {
        url: 'help',
        order: '2',
        publish: true,
        childNavigationItem: [
          { url: 'page', publish: true, groupStyle: { styles: [{ param: 'alias', value: 'terms' }] } },
          { url: 'draft', publish: false },
        ],
      },
      { url: 'unmarked' },
    ],
  })
  const menu = await firstValueFrom(new CmsNavigationsRepository().watchNavigation('more_menu'))
  expect(menu?.items).toMatchObject([{ alias: 'help', order: 2, properties: [], children: [{ alias: 'page' }] }])
  const page = menu?.items?.[0]?.children[0]
  expect([page?.property('alias'), page?.property('url')]).toEqual(['terms', ''])
})

test('a page that the editors took back is gone here too', async () => {
  const pages = new CmsPagesRepository()
  answer({ alias: 'about', content: '<p>Hallo</p>', additionalMetaTags: ['a'] })
  expect(await firstValueFrom(pages.page.watch('about'))).toMatchObject({ additionalMetaTagsJson: '["a"]' })
  answer({ error: 'Specified item does not exist!' }, 404)
  await pages.page.refresh('about')
  expect(await firstValueFrom(pages.page.watch('about'))).toBeNull()
})

test('two FAQs can share a category, and each replaces only its own', async () => {
  const faqs = new CmsFaqsRepository()
  const shared = { _id: 'points', name: 'Punkte', order: 2, publish: true }
  const items = [
    { _id: '1', question: 'Gültig über Jahre?', answer: '<p>Ja,&nbsp;<b>drei</b></p>', publish: true },
    { _id: '2', publish: false },
  ]
  answer([shared, { _id: 'app', name: 'App', order: 1, publish: true, items }, { _id: 'draft', publish: false }])
  const all = await firstValueFrom(faqs.watchCategories('faq'))
  expect(all.map(({ categoryId }) => categoryId)).toEqual(['app', 'points'])
  expect(all[0]?.items?.map(({ helperSearch }) => helperSearch)).toEqual(['gultig uber jahre? ja,&nbsp;drei'])

  answer([shared])
  await faqs.refreshCategories('help')
  answer([])
  await faqs.refreshCategories('faq')
  expect(await firstValueFrom(faqs.watchCategories('faq'))).toEqual([])
  expect(await firstValueFrom(faqs.watchCategories('help'))).toHaveLength(1)
})

test.each([
  ['terms', 'https://www.ruvo.example/agb', { address: 'https://www.ruvo.example/agb' }],
  ['terms', 'no address', { name: 'Page' }],
  ['terms', 'javascript:alert(1)', { name: 'Page' }],
  ['terms', null, { name: 'Page' }],
  ['about', 'https://www.ruvo.example/agb', { name: 'Page', html: '<p>Hallo</p>', hasOwnStyle: true }],
])('the document %s with the address %j is found at %j', async (alias, address, found) => {
  services.lazy<unknown>(ParametersService, () => ({ get: async () => address }))
  services.lazy<unknown>(DeepLinksHandlerService, () => ({ resolve: async () => null }))
  services.lazy(CmsPagesRepository, () => new CmsPagesRepository())
  const additionalMetaTags = { DISABLE_APP_STYLE: 'true' }
  fetch.mockImplementation(async () =>
    Response.json({ alias, name: 'Page', content: '<p>Hallo</p>', additionalMetaTags }),
  )
  expect(await firstValueFrom(watchDocument(alias))).toMatchObject(found)
})

test('once the languages are known, each call asks for the content in the language of the app', async () => {
  expect(await cmsLanguageIsoCode()).toBeNull()
  const languages = [{ isoCode: 'en-GB' }, { isoCode: 'de-DE', name: 'Deutsch' }]
  // By its address: what another test has asked for behind its page may only come now.
  fetch.mockImplementation(async (address) =>
    Response.json(`${address}`.includes('/languagesConfiguration') ? { languages } : { alias: 'imprint' }),
  )
  await new CmsLanguagesRepository().languagesConfiguration.refresh()
  expect(await cmsLanguageIsoCode('en')).toBe('en-GB')
  await new CmsPagesRepository().page.refresh('imprint')
  const asked = fetch.mock.calls.map(([address]) => address)
  expect(asked).toContain('https://cms.example/pages/alias/imprint?language=de-DE')
})
