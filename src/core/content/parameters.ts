import { optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { itemResource } from '../network/resource'

export class CmsParameterDatabaseModel extends defineModel(
  'CmsParameterDatabaseModel',
  () => ({
    code: text({ json: 'key', required: true }),
    value: optional(text()),
    regex: optional(text()),
    type: optional(text()),
    description: optional(text({ json: 'desc' })),
  }),
  { id: 'code', boundTo: 'project' },
) {}

/** Settings that the editors keep. */
export class CmsParametersRepository {
  readonly #parameter = itemResource(CmsParameterDatabaseModel, (key: string) => ({
    client: 'cms',
    path: '/parameters',
    query: { key },
    complete: (answer) => (answer as readonly unknown[])[0],
  }))

  watchParameter(code: string) {
    return this.#parameter.watch(code)
  }

  refreshParameter(code: string, { force = false } = {}) {
    return force ? this.#parameter.refresh(code) : this.#parameter.refreshIfOld(code)
  }
}
