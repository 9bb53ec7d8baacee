/** The class under which an object is asked for; an abstract class serves as an interface. */
export type Key<T> = (abstract new (
  ...args: never[]
) => T) & {
  /** Makes it where nothing is registered: the code of such a service loads with the screens that ask for it. */
  standard?: () => T
}

/** Every service, repository and configuration record of the app. The last registration of a key wins. */
export class Services {
  readonly #makers = new Map<Key<unknown>, () => unknown>()

  /** One object for all who ask, made when the first one does. */
  lazy<T>(key: Key<T>, make: () => T) {
    let made: { value: T } | undefined
    this.#makers.set(key, () => {
      made ??= { value: make() }
      return made.value
    })
  }

  get<T>(key: Key<T>): T {
    if (!this.#makers.has(key) && key.standard) this.lazy(key, key.standard)
    if (!this.#makers.has(key)) throw new Error(`Nothing is registered for ${key.name}`)
    return this.find(key) as T
  }

  /** For what the core can do without, such as analytics. */
  find<T>(key: Key<T>): T | undefined {
    return this.#makers.get(key)?.() as T | undefined
  }
}

export const services = new Services()
