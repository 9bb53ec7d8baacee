import { list, local, long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { ApiClient, type Call } from '../network/apiClient'
import { path } from '../network/path'
import { itemResource, type Source } from '../network/resource'
import { services } from '../services'

export class VyrDictionaryItemDatabaseModel extends defineModel('VyrDictionaryItemDatabaseModel', () => ({
  code: text({ required: true }),
  value: optional(text()),
  order: optional(long()),
  imageId: optional(text()),
})) {}

/** A list of codes with the names that members read. */
export class VyrDictionaryDatabaseModel extends defineModel(
  'VyrDictionaryDatabaseModel',
  () => ({ code: local(text()), items: list(VyrDictionaryItemDatabaseModel, { json: '.' }) }),
  { id: 'code', boundTo: 'programme' },
) {
  nameOf(code: string | null) {
    return this.items.find((item) => item.code === code)?.value ?? null
  }
}

/** Lists of other things that serve as dictionaries too. */
const catalogues: Readonly<Record<string, string>> = {
  PRODUCTS: '/products',
  PARTNERS: '/partners',
  MARKETING_OFFERS: '/offers',
}

type Named = { code: string; name: string }

function dictionary(code: string): Source {
  const catalogue = catalogues[code]
  return catalogue
    ? {
        client: 'platform',
        path: catalogue,
        complete: (all: readonly Named[]) => all.map(({ code, name }) => ({ code, value: name })),
      }
    : { client: 'platform', path: dictionaryPath(code) }
}

const dictionaryPath = (code: string) =>
  code.startsWith('PUBLIC_') ? path`/user-dictionaries/${code}` : path`/dictionaries/${code}`

export class DictionariesRepository {
  /** By the code of the dictionary, such as "GENDERS". */
  readonly dictionary = itemResource(VyrDictionaryDatabaseModel, dictionary)

  /** The entries that begin with what was typed; for lists too long to be stored, such as "CITIES". */
  searchByFirstLetters(code: string, firstLetters: string, signal?: AbortSignal) {
    const call: Call = { client: 'platform', path: dictionaryPath(code), query: { firstLetters }, paged: false, signal }
    return services.get(ApiClient).getList(VyrDictionaryItemDatabaseModel, call)
  }
}
