/** Something that views show: each of them is drawn anew when it has changed. */
export class Changing {
  readonly #listeners = new Set<() => void>()
  #version = 0

  readonly subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }
  /** Another one after each change. */
  readonly version = () => this.#version

  changed() {
    this.#version++
    for (const listener of this.#listeners) listener()
  }

  /** Done as soon as this holds. */
  until(holds: () => boolean) {
    return new Promise<void>((resolve) => {
      const look = () => {
        if (!holds()) return
        forget()
        resolve()
      }
      const forget = this.subscribe(look)
      look()
    })
  }
}
