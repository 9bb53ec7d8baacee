import { map } from 'rxjs'
import { CmsConfiguration } from '../../core/configuration'
import { byName } from '../../core/database/byName'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { pickerSheet } from '../../core/ui/pickers/pickerSheet'
import { type CmsProjectDatabaseModel, CmsProjectsRepository } from './projects'

const repository = () => services.get(CmsProjectsRepository)

/** For an app that shows the content of several sites. null is the one that it was built for. */
export const projectSelectionSheet = pickerSheet<CmsProjectDatabaseModel | null, void, void>({
  texts: 'cms.project_selection',
  title: () => t('cms.project_selection.title'),
  id: (project) => project?.alias ?? null,
  label: (project) => project?.name ?? t('cms.project_selection.defaults'),
  selected: () => services.get(CmsConfiguration).projectAlias,
  items: () =>
    repository()
      .watchMobileProjects()
      .pipe(map((projects) => [null, ...byName(projects)])),
  confirm: {
    label: () => t('cms.project_selection.confirm'),
    async answer([project]) {
      await repository().setProjectAlias(project?.alias ?? null)
      await services.get(NavigationService).start()
    },
  },
  name: 'project_tap',
  itemType: 'Project',
})
