import { DatabaseService } from '../database/database'
import { type ModelClass, stringHash } from '../database/model'
import { ApiClient, readItem } from '../network/apiClient'
import { ApiNotFoundException } from '../network/errors'
import { networkBoundResource, type Resource, type Source } from '../network/resource'
import { services } from '../services'
import { cmsLanguageIsoCode } from './languages'

/** One record that the editors publish under a name, or the only one of its kind, whose name is ''. */
export const cmsResource = <T>(
  model: ModelClass<T>,
  source: (name: string) => Pick<Source, 'path' | 'query'>,
  /** Brings the answer into the form that the record reads. */
  shape: (answer: unknown) => unknown = (answer) => answer,
): Resource<T | null, string> => {
  const key = model.stored?.id
  const id = (name: string) => (key === 0 ? 0 : stringHash(name))
  return networkBoundResource<T | null, string>({
    model,
    source: (name) => ({ client: 'cms', ...source(name) }),
    key: (name) => name,
    async fetch(call, name) {
      const answer = shape(await getCms(call))
      if (!answer) return (tx) => tx.remove(model, [id(name)])
      const record = readItem(model, answer)
      // It lies under the name that was asked for, whatever it calls itself.
      return (tx) => tx.put(model, [key === 0 ? record : new model({ ...record, [String(key)]: name })])
    },
    stored: (name) => services.get(DatabaseService).watchById(model, id(name)),
  })
}

/** An answer of the content management in the app's language; null where nothing is published. */
export async function getCms({ path, query, signal }: Source) {
  const language = await cmsLanguageIsoCode()
  try {
    const call = { client: 'cms', path, query: { ...query, ...(language && { language }) }, signal } as const
    return (await services.get(ApiClient).request(call)).data
  } catch (error) {
    if (error instanceof ApiNotFoundException) return null
    throw error
  }
}
