import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppConfig, CmsConfiguration } from '../configuration'
import { CmsLanguagesConfigurationDatabaseModel, CmsTranslationsDatabaseModel } from '../content/languages'
import { CmsLanguagesRepository } from '../content/languagesRepository'
import { DatabaseService } from '../database/database'
import { DatabaseUpdateDatabaseModel } from '../database/freshness'
import { IndexedDatabase } from '../database/indexedDatabase'
import { ModelRegistry } from '../database/modelRegistry'
import { Phone } from '../device/phone'
import { PreferencesService } from '../device/storage'
import { ApiClient } from '../network/apiClient'
import { RequestHeadersService } from '../network/requestHeaders'
import { services } from '../services'
import { LocalizationService } from './localizationService'
import { locale, overrideTexts, t } from './texts'

const models = [DatabaseUpdateDatabaseModel, CmsLanguagesConfigurationDatabaseModel, CmsTranslationsDatabaseModel]
const database = new IndexedDatabase(new ModelRegistry(models))
const preferences = new Map<string, string>()
const invoke = vi.fn<Phone['invoke']>(async () => null)
/** The editors' texts by their code of the language; a call for others fails. */
let published: Record<string, object>

beforeEach(async () => {
  preferences.clear()
  localStorage.clear()
  services.lazy(Phone, () => ({ invoke }) as never)
  services.lazy(AppConfig, () => new AppConfig({ supportedLocales: ['de', 'en', 'fr'] }))
  services.lazy(CmsConfiguration, () => new CmsConfiguration({ translationsEnabled: true }))
  services.lazy(DatabaseService, () => database)
  services.lazy(RequestHeadersService, () => new RequestHeadersService())
  services.lazy(ApiClient, () => new ApiClient())
  services.lazy(CmsLanguagesRepository, () => new CmsLanguagesRepository())
  services.lazy<unknown>(PreferencesService, () => ({
    get: async (key: string) => preferences.get(key) ?? null,
    set: async (key: string, value: string) => preferences.set(key, value),
  }))
  vi.spyOn(window, 'fetch').mockImplementation(async (address) => {
    const [, isoCode] = /languages\/([\w-]+)/.exec(String(address)) ?? []
    if (!isoCode) return Response.json({ languages: Object.keys(published).map((isoCode) => ({ isoCode })) })
    return published[isoCode] ? Response.json({ definition: published[isoCode] }) : new Response(null, { status: 400 })
  })
  await database.init('key', async () => 'key')
})
afterEach(() => database.reset())

const cancel = (text: string) => ({ core: { common: { cancel: text } } })

test.each([
  { saved: 'en', device: 'de-AT', offered: ['de', 'en'], chosen: 'en' },
  { saved: 'en', device: 'de-AT', offered: ['de'], chosen: 'de' },
  { saved: 'xx', device: 'de-AT', offered: ['en', 'de'], chosen: 'de' },
  { saved: null, device: 'fr-FR', offered: ['fr', 'de', 'en'], chosen: 'en' },
])('the app starts in $chosen with $saved saved, on a $device phone, where $offered are offered', async (given) => {
  if (given.saved) preferences.set('Locale', given.saved)
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(given.device)
  services.lazy(AppConfig, () => new AppConfig({ supportedLocales: given.offered }))
  await new LocalizationService().init()
  expect([locale(), preferences.get('Locale')]).toEqual([given.chosen, given.chosen])
  const region = given.device.slice(3)
  expect(document.documentElement.lang).toBe(`${given.chosen}-${region}`)
  expect(invoke.mock.lastCall).toEqual([
    'com.quorvan.localization.plugin',
    'setLocale',
    { locale: `${given.chosen}_${region}` },
  ])
})

test("each language keeps its own editors' texts, and the next start has them before anything is read", async () => {
  published = { 'de-DE': cancel('Weg'), 'en-GB': cancel('Never mind') }
  const service = new LocalizationService()
  await service.changeLocale('de')
  await expect.poll(() => t('core.common.cancel')).toBe('Weg')

  await service.changeLocale('en')
  await expect.poll(() => t('core.common.cancel')).toBe('Never mind')
  published['de-DE'] = cancel('Zurück')
  await service.changeLocale('de')
  await expect.poll(() => t('core.common.cancel')).toBe('Zurück')
  expect(JSON.parse(localStorage.getItem('cmsTexts.en') ?? '')).toEqual(cancel('Never mind'))

  await database.reset()
  await new LocalizationService().init()
  expect(t('core.common.cancel')).toBe('Zurück')
})

test("an app that was killed before the browser had written its copy finds the editors' texts in the database", async () => {
  published = { 'de-DE': cancel('Weg') }
  await new LocalizationService().changeLocale('de')
  await expect.poll(() => t('core.common.cancel')).toBe('Weg')
  localStorage.clear()
  await overrideTexts('de', '')
  published = {}
  await new LocalizationService().init()
  await expect.poll(() => t('core.common.cancel')).toBe('Weg')
})

test('a language whose texts cannot be fetched leaves the app as it was', async () => {
  published = { 'de-DE': cancel('Weg'), 'en-GB': cancel('Never mind') }
  const service = new LocalizationService()
  await service.changeLocale('de')
  vi.mocked(window.fetch).mockImplementation(async () => new Response(null, { status: 400 }))
  await expect(service.changeLocale('en')).rejects.toThrow()
  expect([locale(), preferences.get('Locale')]).toEqual(['de', 'de'])
})
