import { map } from 'rxjs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { DictionariesRepository } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { LocalizationService } from '../../../core/translations/localizationService'
import { locale, t } from '../../../core/translations/texts'
import { pickerSheet } from '../../../core/ui/pickers/pickerSheet'
import { MaintenanceService } from '../../maintenance/maintenanceService'

const dictionary = () => services.get(DictionariesRepository).dictionary

export const languageSelectionSheet = pickerSheet<{ code: string; value: string | null }, void, void>({
  texts: 'core.language_selection',
  title: () => t('core.language_selection.title'),
  id: ({ code }) => code.toLowerCase(),
  label: ({ value }) => value,
  selected: locale,
  items: () =>
    dictionary()
      .watch('LANGUAGES')
      .pipe(
        map((languages) => {
          const spoken: readonly string[] = services.get(LocalizationService).supportedAppLocales
          return (languages?.items ?? []).filter(({ code }) => spoken.includes(code.toLowerCase()))
        }),
      ),
  refresh: () => dictionary().refresh('LANGUAGES'),
  confirm: {
    label: () => t('core.language_selection.confirm'),
    /** All screens open anew, so that what they show is in the new language too. */
    async answer([language]) {
      await services.get(LocalizationService).changeLocale(language!.code.toLowerCase())
      await services.get(NavigationService).start()
      // What the operator says of it comes in the new language too.
      services.find(MaintenanceService)?.refresh()
    },
  },
  name: 'language_tap',
  itemType: 'Language',
})
