import { bool, jsonText, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { path } from '../../core/network/path'
import { itemResource } from '../../core/network/resource'

export class CmsPageDatabaseModel extends defineModel(
  'CmsPageDatabaseModel',
  () => ({
    alias: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    /** HTML, as the editors wrote it: not safe to put on a screen as it stands. */
    content: optional(text()),
    internalContent: optional(bool()),
    additionalMetaTagsJson: optional(jsonText({ json: 'additionalMetaTags' })),
  }),
  { id: 'alias', boundTo: 'project' },
) {
  /** The page brings its own look. */
  get disableAppStyle() {
    const tags: { DISABLE_APP_STYLE?: unknown } | null = JSON.parse(this.additionalMetaTagsJson || 'null')
    return tags?.DISABLE_APP_STYLE === 'true'
  }
}

export class CmsPagesRepository {
  readonly page = itemResource(CmsPageDatabaseModel, (alias: string) => ({
    client: 'cms',
    path: path`/pages/alias/${alias}`,
    // Asked for at each visit: the member sees the stored one at once, and a change as soon as it is here.
    timeToUpdate: 0,
  }))
}
