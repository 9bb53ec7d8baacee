/**
 * Only after so many milliseconds does the way back lead out of the app: the member may take it just as pages close by
 * themselves, and the browser adds his step to ours.
 */
const untilLeaving = 1000

/** Keeps the browser's history as deep as our stack, so that the phone's back gesture leaves one page. */
export class BrowserHistory {
  // After a reload the browser is as deep as before.
  #depth: number = history.state?.depth ?? 0
  #queue: Promise<unknown> = Promise.resolve()
  #arrived: (() => void) | undefined
  /** How deep it is to be, and where our own step leads. */
  #wanted = this.#depth
  #goal = this.#depth
  /** While the member's way back is heard of: how deep he was before. That step still lies ahead. */
  #ahead = 0
  #leaving: ReturnType<typeof setTimeout> | undefined
  /** How long the browser's history was when it was as deep as we say. */
  #length = history.length
  readonly #left: (depth: number, moved: boolean) => void

  /**
   * `left` hears of each way back that the member took, with the depth that remains, and whether the phone has already
   * moved the page away under his finger.
   */
  constructor(left: (depth: number, moved: boolean) => void) {
    this.#left = left
    history.replaceState({ depth: this.#depth }, '')
    addEventListener('popstate', ({ state, hasUAVisualTransition }) =>
      this.#moved(state?.depth ?? 0, hasUAVisualTransition),
    )
    // While the page is loaded anew, a step of ours would end that.
    addEventListener('beforeunload', () => clearTimeout(this.#leaving))
  }

  setDepth(depth: number) {
    this.#wanted = depth
    // One step of ours stays under the first page for a while.
    this.#follow(() => Math.max(this.#wanted, Math.min(this.#depth, 1)), Math.min(depth, this.#ahead))
    clearTimeout(this.#leaving)
    if (!depth) this.#leaving = setTimeout(() => this.#follow(() => this.#wanted), untilLeaving)
  }

  /** Changes wait for each other: a step back takes the browser a moment. */
  #follow(wanted: () => number, ahead = 0) {
    this.#queue = this.#queue.then(async () => {
      const depth = wanted()
      // Steps in frames may still lie above: the length is that of before them.
      if (depth === this.#depth) return
      // A page has kept him. Made anew, its step would come from no tap, and Safari's button leads past such a one.
      if (this.#depth < ahead) await this.#go(ahead - this.#depth)
      while (depth < this.#depth) await this.#go(depth - this.#depth)
      while (this.#depth < depth) history.pushState({ depth: ++this.#depth }, '')
      this.#length = history.length
    })
  }

  async #go(steps: number) {
    this.#goal = this.#depth + steps
    const arrived = new Promise<void>((resolve) => {
      this.#arrived = resolve
    })
    history.go(steps)
    // Whoever follows links in a frame makes steps there. They come first, and the browser tells us nothing of them.
    const hasFrameSteps = history.length !== this.#length
    let tries = 0
    const goAgain = () => {
      // What lay ahead may be gone by now, and is made anew.
      if (steps > 0 && ++tries > 2) this.#arrive()
      else history.go(this.#goal - this.#depth)
    }
    const again = (hasFrameSteps || steps > 0) && setInterval(goAgain, 500)
    await arrived
    if (again) clearInterval(again)
  }

  #arrive() {
    const arrived = this.#arrived
    this.#arrived = undefined
    arrived?.()
  }

  #moved(depth: number, moved: boolean) {
    const ours = this.#arrived
    // Forward leads to pages that are gone: stay where we are.
    if (depth > Math.max(this.#depth, ours ? this.#goal : 0)) return history.go(this.#depth - depth)
    const before = this.#depth
    this.#depth = depth
    if (!ours) {
      this.#ahead = before
      if (depth !== before) this.#left(depth, moved)
      this.#ahead = 0
      return
    }
    // The member's own step, which comes first, leads through pages that close anyway.
    if (depth > this.#goal) return
    this.#arrive()
  }
}
