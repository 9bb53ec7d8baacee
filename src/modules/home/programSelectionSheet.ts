import { map } from 'rxjs'
import { ApiConfig } from '../../core/configuration'
import { NavigationService } from '../../core/navigation/navigationService'
import { ProgramsRepository, type VyrProgramDatabaseModel } from '../../core/reference/programs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { pickerSheet } from '../../core/ui/pickers/pickerSheet'

const repository = () => services.get(ProgramsRepository)

/** For an app that serves several programmes. null is the one that it was built for. */
export const programSelectionSheet = pickerSheet<VyrProgramDatabaseModel | null, void, void>({
  texts: 'core.program_selection',
  title: () => t('core.program_selection.title'),
  id: (program) => program?.code ?? null,
  label: (program) => (program ? (program.name ?? program.code ?? '') : t('core.program_selection.defaults')),
  selected: () => services.get(ApiConfig).currentProgramCode,
  items: () =>
    repository()
      .programs.watch()
      .pipe(map((programs) => [null, ...programs.filter(({ code }) => code)])),
  refresh: () => repository().programs.refresh(),
  confirm: {
    label: () => t('core.program_selection.confirm'),
    async answer([program]) {
      await repository().setProgramCode(program?.code ?? null)
      await services.get(NavigationService).start()
    },
  },
  name: 'program_tap',
  itemType: 'Program',
})
