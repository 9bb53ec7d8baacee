/** The class under which an object is asked for; an abstract class serves as an interface. */
export type Key<T> = abstract new (...args: never[]) => T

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

  /** A new object for each who asks. */
  factory<T>(key: Key<T>, make: () => T) {
    this.#makers.set(key, make)
  }

  get<T>(key: Key<T>): T {
    const make = this.#makers.get(key)
    if (!make) throw new Error(`Nothing is registered for ${key.name}`)
    return make() as T
  }
}

export const services = new Services()
