import { list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { path } from '../../core/network/path'
import { itemResource } from '../../core/network/resource'

export class CmsCarouselItemDatabaseModel extends defineModel('CmsCarouselItemDatabaseModel', () => ({
  name: optional(text()),
  order: optional(long()),
  header: optional(text({ json: 'header.text' })),
  headerColor: optional(text({ json: 'header.color' })),
  subHeader: optional(text({ json: 'subHeader.text' })),
  subHeaderColor: optional(text({ json: 'subHeader.color' })),
  backgroundColor: optional(text({ json: 'image.backgroundColor' })),
  backgroundImage: optional(text({ json: 'image.backgroundImage' })),
  button: optional(text({ json: 'button.text' })),
  buttonUrl: optional(text({ json: 'button.url' })),
})) {}

export class CmsCarouselDatabaseModel extends defineModel(
  'CmsCarouselDatabaseModel',
  () => ({
    alias: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    items: optional(list(CmsCarouselItemDatabaseModel, { json: 'carouselMobileItem' })),
  }),
  { id: 'alias', boundTo: 'project' },
) {}

export class CmsCarouselsRepository {
  readonly #carousel = itemResource(CmsCarouselDatabaseModel, (alias: string) => ({
    client: 'cms',
    path: path`/carousels/alias/${alias}`,
  }))

  watchCarousel(alias: string) {
    return this.#carousel.watch(alias)
  }

  refreshCarousel(alias: string) {
    return this.#carousel.refresh(alias)
  }
}
