import { bool, list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { path } from '../../core/network/path'
import { itemResource } from '../../core/network/resource'

class CmsStoryItemDatabaseModel extends defineModel('CmsStoryItemDatabaseModel', () => ({
  url: optional(text()),
  imageId: optional(text()),
  isVideo: optional(bool()),
  duration: optional(long()),
  description: optional(text()),
})) {}

export class CmsStoryDatabaseModel extends defineModel(
  'CmsStoryDatabaseModel',
  () => ({
    alias: text({ required: true }),
    title: optional(text({ json: 'content.title' })),
    description: optional(text({ json: 'content.description' })),
    iconId: optional(text({ json: 'content.iconId' })),
    items: optional(list(CmsStoryItemDatabaseModel, { json: 'content.storyItems' })),
  }),
  { id: 'alias', boundTo: 'project' },
) {}

export class CmsStoriesRepository {
  readonly story = itemResource(CmsStoryDatabaseModel, (alias: string) => ({
    client: 'cms',
    path: path`/type-entries/translated/stories/${alias}`,
  }))
}
