import { map } from 'rxjs'
import { compareNames } from '../database/byName'
import { bool, list, local, long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { NoDataError } from '../errors'
import { ApiClient, type Call } from '../network/apiClient'
import { isPlatformSince } from '../network/endpoints'
import { path } from '../network/path'
import { itemResource, listResource } from '../network/resource'
import { services } from '../services'

class VyrTagDomainDatabaseModel extends defineModel('VyrTagDomainDatabaseModel', () => ({
  code: optional(text()),
})) {}
class VyrTagPartnerDatabaseModel extends defineModel('VyrTagPartnerDatabaseModel', () => ({
  code: optional(text()),
})) {}
class VyrTagProductDatabaseModel extends defineModel('VyrTagProductDatabaseModel', () => ({
  code: optional(text()),
})) {}
class VyrTagRewardDatabaseModel extends defineModel('VyrTagRewardDatabaseModel', () => ({
  code: optional(text()),
})) {}
class VyrTagLocationDatabaseModel extends defineModel('VyrTagLocationDatabaseModel', () => ({
  code: optional(text()),
  id: optional(long()),
})) {}

/** A label that ties stations, partners, products and rewards together. */
export class VyrTagDatabaseModel extends defineModel(
  'VyrTagDatabaseModel',
  () => ({
    code: text({ required: true }),
    domains: optional(list(VyrTagDomainDatabaseModel, { wrap: 'code' })),
    locations: optional(list(VyrTagLocationDatabaseModel)),
    partners: optional(list(VyrTagPartnerDatabaseModel)),
    products: optional(list(VyrTagProductDatabaseModel)),
    rewards: optional(list(VyrTagRewardDatabaseModel)),
    detailsLoaded: local(bool()),
  }),
  { id: 'code', boundTo: 'programme', keep: ['locations', 'partners', 'rewards', 'products'] },
) {}

const since = '5.12.2'

export class TagsRepository {
  readonly tags = listResource(VyrTagDatabaseModel, () => ({ client: 'platform', path: '/tags', since }))

  /** With everything that it is tied to. */
  readonly tag = itemResource(VyrTagDatabaseModel, (code: string) => ({
    client: 'platform',
    path: '/tags',
    query: { code },
    since,
    async complete(found: readonly { code: string }[], ask) {
      const tag = found.find((one) => one.code === code)
      if (!tag) return null
      const related = await ask({ client: 'platform', path: path`/tags/${code}/search-related-items` })
      return { ...tag, ...(related as object) }
    },
  }))

  watchTagsOf(domain: string) {
    return this.tags.watch().pipe(
      map((all) => all.filter(({ domains }) => domains?.some(({ code }) => code === domain))),
      map((tags) => tags.toSorted((a, b) => compareNames(a.code, b.code))),
    )
  }
}

/** What of a list bears one of these tags, by its `id`: only the back end knows. null where nothing is asked. */
export async function bearing(tags: readonly { code: string }[], list: Call, id: string) {
  if (!tags.length || !isPlatformSince(since)) return null
  const query = { ...list.query, assignedTagCodes: tags.map(({ code }) => code).join() }
  const { data } = await services.get(ApiClient).request({ ...list, query })
  return new Set((data as readonly Record<string, unknown>[]).map((item) => item[id]))
}

/** For a search, which does without tags that nothing bears. */
export async function atLeastOne<T>(found: Promise<ReadonlySet<T> | null>) {
  const all = await found
  if (all?.size === 0) throw new NoDataError('Nothing bears these tags')
  return all
}
