import { list, long, optional, text } from '../../core/database/fields'
import { defineModel, type ModelClass } from '../../core/database/model'
import { path } from '../../core/network/path'
import { itemResource } from '../../core/network/resource'
import { published } from './published'

class CmsNavigationItemPropertyDatabaseModel extends defineModel('CmsNavigationItemPropertyDatabaseModel', () => ({
  code: optional(text({ json: 'param' })),
  value: optional(text()),
})) {}

export interface CmsNavigationItem {
  /** What the entry is, such as "faq" or "carousel". */
  readonly alias: string | null
  readonly name: string | null
  readonly order: number | null
  readonly properties: readonly { code: string | null; value: string | null }[]
  readonly children: readonly CmsNavigationItem[]
  /** The value of the first property of that name; '' where there is none. */
  property(name: string): string
}

class CmsNavigationItemDatabaseModel
  extends defineModel('CmsNavigationItemDatabaseModel', () => ({
    alias: optional(text({ json: 'url' })),
    name: optional(text()),
    order: optional(long()),
    properties: list(CmsNavigationItemPropertyDatabaseModel, { json: 'groupStyle.styles' }),
    // Said by hand: the class isn't there yet while its fields are declared.
    children: list((): ModelClass<CmsNavigationItem> => CmsNavigationItemDatabaseModel, {
      json: 'childNavigationItem',
    }),
  }))
  implements CmsNavigationItem
{
  property(name: string) {
    return this.properties.find(({ code }) => code === name)?.value ?? ''
  }
}

/** As the editors have ordered them. */
export const inOrder = <T extends { order: number | null }>(items: readonly T[]) =>
  items.toSorted((a, b) => (a.order ?? 0) - (b.order ?? 0))

/** A menu, or the sections of the home screen. */
export class CmsNavigationDatabaseModel extends defineModel(
  'CmsNavigationDatabaseModel',
  () => ({
    alias: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    items: optional(list(CmsNavigationItemDatabaseModel, { json: 'navigationItems' })),
  }),
  { id: 'alias', boundTo: 'project' },
) {}

export class CmsNavigationsRepository {
  readonly #navigation = itemResource(CmsNavigationDatabaseModel, (alias: string) => ({
    client: 'cms',
    path: path`/navigations/alias/${alias}`,
    complete: (answer) => published(answer, 'navigationItems', 'childNavigationItem'),
  }))

  watchNavigation(alias: string) {
    return this.#navigation.watch(alias)
  }

  refreshNavigation(alias: string, { force = false } = {}) {
    return force ? this.#navigation.refresh(alias) : this.#navigation.refreshIfOld(alias)
  }
}
