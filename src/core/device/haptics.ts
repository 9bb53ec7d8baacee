import { guarded } from './guarded'
import { logger } from './logger'
import type { Feedback, Phone } from './phone'

const log = logger('HapticService')

/** Underlines an outcome. Nobody waits for it, and it never fails. */
export class HapticService {
  readonly #phone: Pick<Phone, 'giveFeedback'>
  constructor(phone: Pick<Phone, 'giveFeedback'>) {
    this.#phone = phone
  }

  success = () => this.play('success')
  warning = () => this.play('warning')
  error = () => this.play('error')

  play(kind: Feedback) {
    return guarded(log, `Haptic ${kind} error`, () => this.#phone.giveFeedback(kind), { answer: undefined })
  }
}
