import type { ModelClass } from './model'

/** The records of all modules. The last registration of a name wins. */
export class ModelRegistry {
  readonly models: readonly ModelClass[]

  constructor(models: readonly ModelClass[]) {
    this.models = [...new Map(models.map((model) => [model.modelName, model])).values()]
  }

  get stored() {
    return this.models.filter(({ stored }) => stored)
  }
}
