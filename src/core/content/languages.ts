import { DatabaseService } from '../database/database'
import { bool, jsonText, list, local, made, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { services } from '../services'
import { locale } from '../translations/texts'

class CmsLanguageDatabaseModel extends defineModel('CmsLanguageDatabaseModel', () => ({
  // The editors may give the ISO code alone, such as de-DE.
  code: made(text({ json: ['code', 'isoCode'], required: true }), (_, answer) => {
    const { code, isoCode = '' } = answer as { code?: string; isoCode?: string }
    return code ?? isoCode.split('-')[0]!
  }),
  isoCode: optional(text()),
  name: optional(text()),
  imageUrl: optional(text()),
  rtl: optional(bool()),
})) {}

/** Pairs the app's languages with the editors' own codes for them. */
export class CmsLanguagesConfigurationDatabaseModel extends defineModel(
  'CmsLanguagesConfigurationDatabaseModel',
  () => ({
    defaultLangCode: optional(text()),
    defaultLangIcoCode: optional(text()),
    languages: optional(list(CmsLanguageDatabaseModel)),
  }),
  { id: 0, boundTo: 'project' },
) {}

/** The editors' texts for one language, by its ISO code. */
export class CmsTranslationsDatabaseModel extends defineModel(
  'CmsTranslationsDatabaseModel',
  () => ({ locale: local(text()), translationsJson: optional(jsonText({ json: 'definition' })) }),
  { id: 'locale', boundTo: 'project' },
) {}

class CmsThemeItemDatabaseModel extends defineModel('CmsThemeItemDatabaseModel', () => ({
  code: text({ required: true }),
  value: optional(text()),
})) {}

/** Design tokens that change the built-in look. */
export class CmsThemeDatabaseModel extends defineModel(
  'CmsThemeDatabaseModel',
  () => ({ items: optional(list(CmsThemeItemDatabaseModel, { json: '.' })) }),
  { id: 0, boundTo: 'project' },
) {}

/** The code that the editors have for one of the app's languages; null while none is known. */
export const cmsLanguageIsoCode = async (language: string = locale()) =>
  isoCodeOf(await services.get(DatabaseService).getById(CmsLanguagesConfigurationDatabaseModel, 0), language)

export const isoCodeOf = (configuration: CmsLanguagesConfigurationDatabaseModel | null, language: string) =>
  configuration?.languages?.find(({ code }) => code === language)?.isoCode ?? null
