import { bool, jsonText, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { path } from '../../core/network/path'
import { itemResource } from '../../core/network/resource'

export class CmsPageDatabaseModel extends defineModel(
  'CmsPageDatabaseModel',
  {
    alias: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    /** HTML, as the editors wrote it: not safe to put on a screen as it stands. */
    content: optional(text()),
    internalContent: optional(bool()),
    additionalMetaTagsJson: optional(jsonText({ json: 'additionalMetaTags' })),
  },
  { id: 'alias', boundTo: 'project' },
) {}

export class CmsPagesRepository {
  readonly #page = itemResource(CmsPageDatabaseModel, (alias: string) => ({
    client: 'cms',
    path: path`/pages/alias/${alias}`,
  }))

  watchPage(alias: string) {
    return this.#page.watch(alias)
  }

  refreshPage(alias: string) {
    return this.#page.refresh(alias)
  }
}
