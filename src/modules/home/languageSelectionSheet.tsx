import { NavigationService } from '../../core/navigation/navigationService'
import { DictionariesRepository, type VyrDictionaryDatabaseModel } from '../../core/reference/dictionaries'
import { services } from '../../core/services'
import { LocalizationService } from '../../core/translations/localizationService'
import { locale, t } from '../../core/translations/texts'
import { ChoiceRow } from '../../core/ui/fields/ChoiceRow'
import { VyrScreenModel } from '../../core/ui/screenModel'
import { defineSheet } from '../../core/ui/sheet'
import { tapsAbout } from '../../core/ui/tapsAbout'

class LanguageSelectionSheetModel extends VyrScreenModel {
  languages: VyrDictionaryDatabaseModel['items'] = []
  selected: string = locale()

  override load() {
    this.watch(services.get(DictionariesRepository).dictionary.watch('LANGUAGES'), (dictionary) => {
      const spoken: readonly string[] = services.get(LocalizationService).supportedAppLocales
      this.languages = (dictionary?.items ?? []).filter(({ code }) => spoken.includes(code.toLowerCase()))
    })
  }

  override async refresh() {
    await services.get(DictionariesRepository).dictionary.refresh('LANGUAGES')
  }

  select(code: string) {
    this.selected = code.toLowerCase()
    this.changed()
  }

  /** All screens open anew, so that what they show is in the new language too. */
  async confirm() {
    const changed = await this.act(() => services.get(LocalizationService).changeLocale(this.selected))
    if (changed) services.get(NavigationService).start()
  }
}

export const languageSelectionSheet = defineSheet<void, void, LanguageSelectionSheetModel>({
  model: () => new LanguageSelectionSheetModel(),
  title: () => t('core.language_selection.title'),
  done: (model) => ({
    label: t('core.language_selection.confirm'),
    enabled: true,
    run: () => model.confirm(),
  }),
  body: ({ model }) =>
    model.languages.map(({ code, value }) => (
      <ChoiceRow
        key={code}
        name="language_tap"
        selected={code.toLowerCase() === model.selected}
        onClick={() => model.select(code)}
        {...tapsAbout('Language', code)}
      >
        {value}
      </ChoiceRow>
    )),
})
