import { optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { cmsResource } from './cmsResource'

export class CmsParameterDatabaseModel extends defineModel(
  'CmsParameterDatabaseModel',
  {
    code: text({ json: 'key', required: true }),
    value: optional(text()),
    regex: optional(text()),
    type: optional(text()),
    description: optional(text({ json: 'desc' })),
  },
  { id: 'code', boundTo: 'project' },
) {}

/** Settings that the editors keep. */
export class CmsParametersRepository {
  readonly #parameter = cmsResource(
    CmsParameterDatabaseModel,
    (key) => ({ path: '/parameters', query: { key } }),
    (answer) => (answer as unknown[] | null)?.[0],
  )

  watchParameter(code: string) {
    return this.#parameter.watch(code)
  }

  refreshParameter(code: string, { force = false } = {}) {
    return force ? this.#parameter.refresh(code) : this.#parameter.fresh(code)
  }
}
