import type { ModelClass } from './model'

/** The records of all modules. The last registration of a name wins. */
export class ModelRegistry {
  readonly #models: ReadonlyMap<string, ModelClass>

  constructor(models: readonly ModelClass[]) {
    this.#models = new Map(models.map((model) => [model.modelName, model]))
  }

  get stored() {
    return [...this.#models.values()].filter(({ stored }) => stored)
  }

  has({ modelName }: ModelClass) {
    return this.#models.has(modelName)
  }
}
