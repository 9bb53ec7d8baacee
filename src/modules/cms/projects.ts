import { CmsConfiguration } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { PreferencesService } from '../../core/device/storage'
import { forgetData } from '../../core/network/resource'
import { services } from '../../core/services'

/** One of the sites that the editors keep; the app shows one at a time. */
export class CmsProjectDatabaseModel extends defineModel(
  'CmsProjectDatabaseModel',
  () => ({ alias: text({ required: true }), name: text({ required: true }) }),
  { id: 'alias', boundTo: 'project' },
) {}

const preference = 'CmsProjectAlias'

export class CmsProjectsRepository {
  /** The sites made for phones. The editors' back end doesn't list any to this app. */
  watchMobileProjects() {
    return services
      .get(DatabaseService)
      .watchQuery(CmsProjectDatabaseModel, { where: ({ alias }) => alias.includes('mobile') })
  }

  /** null goes back to the site that the app was built for. What was fetched of another one goes. */
  async setProjectAlias(alias: string | null) {
    const config = services.get(CmsConfiguration)
    const changed = alias !== config.projectAlias
    await services.get(PreferencesService).set(preference, alias)
    config.projectAlias = alias
    if (changed) await forgetData('project')
  }

  async restoreProjectAlias() {
    services.get(CmsConfiguration).projectAlias = await services.get(PreferencesService).get(preference)
  }
}
