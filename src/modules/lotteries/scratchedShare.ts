export interface Point {
  x: number
  y: number
}

const rows = 40

/** How much of a card has been scratched off, by a grid of points all over it. */
export class ScratchedShare {
  readonly #width: number
  readonly #height: number
  readonly #touched = new Set<number>()

  constructor(width: number, height: number) {
    this.#width = width
    this.#height = height
  }

  get isUntouched() {
    return this.#touched.size === 0
  }

  /** Takes off what lies within `radius` of a stroke, and answers the share of all that is off now. */
  scratch(from: Point, to: Point, radius: number) {
    const [wide, high] = [to.x - from.x, to.y - from.y]
    const length = wide * wide + high * high
    for (let at = 0; at < rows * rows; at++) {
      if (this.#touched.has(at)) continue
      const x = (((at % rows) + 0.5) / rows) * this.#width
      const y = ((Math.floor(at / rows) + 0.5) / rows) * this.#height
      const along = length ? Math.min(1, Math.max(0, ((x - from.x) * wide + (y - from.y) * high) / length)) : 0
      if (Math.hypot(x - from.x - along * wide, y - from.y - along * high) <= radius) this.#touched.add(at)
    }
    return this.#touched.size / (rows * rows)
  }
}
