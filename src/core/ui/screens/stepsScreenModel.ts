import { VyrScreenModel } from './screenModel'

/** A form in several pages: the way back leads to the page before, and only from the first one out. */
export abstract class StepsScreenModel<Step extends string> extends VyrScreenModel {
  /** Some forms learn from the back end what they ask. */
  protected steps: readonly Step[]
  #at = 0

  constructor(steps: readonly Step[]) {
    super()
    this.steps = steps
  }

  override get step() {
    return this.steps[this.#at]!
  }

  get isFirst() {
    return this.#at === 0
  }

  get isLast() {
    return this.#at === this.steps.length - 1
  }

  /** How far the member has come, from 0 to 1. */
  get progress() {
    const counted = this.steps.filter((step) => this.counts(step))
    return this.steps.slice(0, this.#at + 1).filter((step) => counted.includes(step)).length / counted.length
  }

  /** A step that only checks the one before it brings nobody further. */
  protected counts(_step: Step) {
    return true
  }

  protected show(step: Step) {
    this.#at = this.steps.indexOf(step)
    this.changed()
  }

  protected forward() {
    this.show(this.steps[this.#at + 1]!)
  }

  protected back() {
    this.show(this.steps[this.#at - 1]!)
  }

  override mayLeave() {
    if (this.isFirst) return true
    // What runs would go on from the wrong step.
    if (!this.actionInProgress) this.back()
    return false
  }
}
