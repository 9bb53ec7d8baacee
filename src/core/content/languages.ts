import { distinctUntilChanged, map, of, switchMap } from 'rxjs'
import { DatabaseService } from '../database/database'

import { bool, jsonText, list, local, made, optional, text } from '../database/fields'
import { defineModel, stringHash } from '../database/model'

import { path } from '../network/path'
import { services } from '../services'
import { locale } from '../translations/texts'
import { cmsResource } from './cmsResource'

class CmsLanguageDatabaseModel extends defineModel('CmsLanguageDatabaseModel', {
  // The editors may give the ISO code alone, such as de-DE.
  code: made(text({ json: ['code', 'isoCode'], required: true }), (_, answer) => {
    const { code, isoCode = '' } = answer as { code?: string; isoCode?: string }
    return code ?? isoCode.split('-')[0]!
  }),
  isoCode: optional(text()),
  name: optional(text()),
  imageUrl: optional(text()),
  rtl: optional(bool()),
}) {}

/** Pairs the app's languages with the editors' own codes for them. */
export class CmsLanguagesConfigurationDatabaseModel extends defineModel(
  'CmsLanguagesConfigurationDatabaseModel',
  {
    defaultLangCode: optional(text()),
    defaultLangIcoCode: optional(text()),
    languages: optional(list(CmsLanguageDatabaseModel)),
  },
  { id: 0, boundTo: 'project' },
) {}

/** The editors' texts for one language, by its ISO code. */
export class CmsTranslationsDatabaseModel extends defineModel(
  'CmsTranslationsDatabaseModel',
  { locale: local(text()), translationsJson: optional(jsonText({ json: 'definition' })) },
  { id: 'locale', boundTo: 'project' },
) {}

class CmsThemeItemDatabaseModel extends defineModel('CmsThemeItemDatabaseModel', {
  code: text({ required: true }),
  value: optional(text()),
}) {}

/** Design tokens that change the built-in look. */
export class CmsThemeDatabaseModel extends defineModel(
  'CmsThemeDatabaseModel',
  { items: optional(list(CmsThemeItemDatabaseModel, { json: '.' })) },
  { id: 0, boundTo: 'project' },
) {}

export class CmsLanguagesRepository {
  readonly #configuration = cmsResource(CmsLanguagesConfigurationDatabaseModel, () => ({
    path: '/languagesConfiguration',
  }))
  readonly #translations = cmsResource(CmsTranslationsDatabaseModel, (isoCode) => ({
    path: path`/languages/${isoCode}`,
  }))
  readonly #theme = cmsResource(CmsThemeDatabaseModel, () => ({ path: '/styles' }))

  /** The stored texts for one of the app's languages; null while there are none. */
  watchTranslations(language: string) {
    const database = services.get(DatabaseService)
    return database.watchById(CmsLanguagesConfigurationDatabaseModel, 0).pipe(
      map((configuration) => isoCodeOf(configuration, language)),
      distinctUntilChanged(),
      switchMap((isoCode) =>
        isoCode ? database.watchById(CmsTranslationsDatabaseModel, stringHash(isoCode)) : of(null),
      ),
    )
  }

  storedLanguagesConfiguration() {
    return services.get(DatabaseService).getById(CmsLanguagesConfigurationDatabaseModel, 0)
  }

  refreshLanguagesConfiguration() {
    return this.#configuration.fresh('')
  }

  refreshTranslations(isoCode: string) {
    return this.#translations.fresh(isoCode)
  }

  watchTheme() {
    return this.#theme.watch('')
  }

  refreshTheme({ force = false } = {}) {
    return force ? this.#theme.refresh('') : this.#theme.fresh('')
  }
}

/** The code that the editors have for one of the app's languages; null while none is known. */
export const cmsLanguageIsoCode = async (language: string = locale()) =>
  isoCodeOf(await services.get(CmsLanguagesRepository).storedLanguagesConfiguration(), language)

const isoCodeOf = (configuration: CmsLanguagesConfigurationDatabaseModel | null, language: string) =>
  configuration?.languages?.find(({ code }) => code === language)?.isoCode ?? null
