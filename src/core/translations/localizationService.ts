import { concatMap, Subscription } from 'rxjs'
import { AppConfig, CmsConfiguration } from '../configuration'
import { cmsLanguageIsoCode } from '../content/languages'
import { CmsLanguagesRepository } from '../content/languagesRepository'
import { logger } from '../device/logger'
import { ignoreMissing, Phone } from '../device/phone'
import { PreferencesService } from '../device/storage'
import { cancelAllResources, forgetData, markModelsStale } from '../network/resource'
import { services } from '../services'
import { type AppLocale, appLocales, locale, overrideTexts, setLocale } from './texts'

const preference = 'Locale'
const entry = (language: AppLocale) => `cmsTexts.${language}`
const log = logger('LocalizationService')

/** Which language the app speaks, and the editors' texts in it. */
export class LocalizationService {
  #deviceLocale = readDeviceLocale()
  #translations = new Subscription()

  constructor() {
    addEventListener('languagechange', () => {
      this.#deviceLocale = readDeviceLocale()
    })
  }

  /** What the programme offers and the app has texts for. */
  get supportedAppLocales(): readonly AppLocale[] {
    const offered = services.get(AppConfig).supportedLocales.map(languageOf)
    return appLocales.filter((language) => offered.includes(language))
  }

  /** Otherwise no screen offers to change the language. */
  get offersLanguageChoice() {
    return services.get(AppConfig).supportedLocales.length > 1
  }

  /** The app's language in the member's country. */
  get currentAppLocale() {
    return new Intl.Locale(locale(), { region: this.#deviceLocale?.region })
  }

  /** The language chosen last, else the device's, else the first that there is. */
  async init() {
    const supported = this.supportedAppLocales
    const find = (code: string | null | undefined) => supported.find((language) => language === code)
    const choices = {
      saved: find(await services.get(PreferencesService).get(preference)),
      device: find(this.#deviceLocale?.language),
      'first supported': supported[0],
    }
    const [from, chosen] = Object.entries(choices).find(([, language]) => language) ?? []
    if (!chosen) throw new Error('The programme offers no language that the app has texts for')
    await this.setLocale(chosen)
    // Numbers and dates follow the phone's country.
    log.fine(`Loaded ${from} locale ${from === 'device' ? this.#deviceLocale : chosen}`)
    // The last texts that the editors delivered are there from the first moment, so that none jumps.
    const kept = localStorage.getItem(entry(chosen))
    if (kept) await override(chosen, kept)
    // Ended soon after its first start, the app finds them in the database alone, which opens meanwhile.
    else if (services.get(CmsConfiguration).translationsEnabled) this.#watchCmsTranslations(chosen)
  }

  /** Never fails: without it the app goes on in the language that it has. */
  async setLocale(code: string) {
    try {
      const language = this.supportedAppLocales.find((one) => one === languageOf(code))
      if (!language) throw new RangeError(`No texts in ${code}`)
      // Nobody waits for the disk, the first start least of all.
      save(language).catch((error) => log.severe('Saving locale error', error))
      await setLocale(language)
      const own = this.currentAppLocale.toString()
      // The system reads the page aloud, hyphenates it and offers to translate it by this.
      document.documentElement.lang = own
      // Nobody waits for the phone, which speaks it in what it puts over the page, such as its menus.
      services
        .get(Phone)
        .invoke('com.quorvan.localization.plugin', 'setLocale', { locale: own.replace('-', '_') })
        .catch(ignoreMissing)
        .catch((error) => log.severe('Saving locale error', error))
    } catch (error) {
      log.severe('Saving locale error', error)
    }
  }

  /** The member chose a language: what was fetched in another one is fetched anew. When that fails, nothing changes. */
  async changeLocale(code: string) {
    const before = locale()
    if (code !== before) {
      await forgetData('language')
      const isoCode = await cmsLanguageIsoCode(code)
      if (isoCode) await services.get(CmsLanguagesRepository).translations.refreshIfOld(isoCode)
    }
    await this.setLocale(code)
    log.fine(`Changed locale to ${locale()}`)
    if (locale() !== before) {
      // What was asked for meanwhile comes in the language before.
      await cancelAllResources()
      await markModelsStale()
    }
    await this.reloadTranslations()
  }

  /** Shows the editors' stored texts, and fetches newer ones behind them. Done when those are there or have failed. */
  async reloadTranslations() {
    if (!services.get(CmsConfiguration).translationsEnabled) return
    const language = locale()
    this.#watchCmsTranslations(language)
    const editors = services.get(CmsLanguagesRepository)
    try {
      await editors.languagesConfiguration.refreshIfOld()
      const isoCode = await cmsLanguageIsoCode(language)
      if (isoCode) await editors.translations.refreshIfOld(isoCode)
    } catch (error) {
      log.warning(`No newer texts: ${error}`)
    }
  }

  #watchCmsTranslations(language: AppLocale) {
    this.#translations.unsubscribe()
    this.#translations = services
      .get(CmsLanguagesRepository)
      .watchTranslations(language)
      .pipe(concatMap((record) => override(language, record?.translationsJson)))
      .subscribe({
        next: () => log.fine(`Loaded CMS ${language} translations`),
        error: (error) => {
          log.severe(`Watch CMS ${language} translations error`, error)
          override(language, null)
        },
      })
  }
}

async function save(language: AppLocale) {
  const preferences = services.get(PreferencesService)
  if ((await preferences.get(preference)) !== language) await preferences.set(preference, language)
}

/** Texts that can't be read leave the earlier ones. */
async function override(language: AppLocale, json: string | null | undefined) {
  try {
    await overrideTexts(language, json ?? '{}')
    if (json) localStorage.setItem(entry(language), json)
    else localStorage.removeItem(entry(language))
  } catch (error) {
    log.severe('Load translations error', error)
  }
}

/** Old codes under their present name, such as "iw" as "he". */
const languageOf = (tag: string) => new Intl.Locale(tag.replace('_', '-')).language

function readDeviceLocale() {
  try {
    return new Intl.Locale(navigator.language)
  } catch (error) {
    log.severe('Loading device locale error', error)
    return null
  }
}
