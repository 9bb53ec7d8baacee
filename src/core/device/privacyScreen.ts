import { inTurn } from '../inTurn'
import { guarded } from './guarded'
import { logger } from './logger'
import type { Phone } from './phone'

const log = logger('PrivacyScreenService')

/** Hides a screen's content outside the app: in the task switcher, from screenshots. Never fails. */
export class PrivacyScreenService {
  readonly #phone: Pick<Phone, 'hideContent'>
  readonly #next = inTurn()
  constructor(phone: Pick<Phone, 'hideContent'>) {
    this.#phone = phone
  }

  enable() {
    const enable = async () => {
      if (await this.#phone.hideContent(true)) log.fine('Enabled privacy screen')
    }
    return this.#next(() => guarded(log, 'Enable privacy screen error', enable, { answer: undefined }))
  }

  disable() {
    const disable = async () => {
      await this.#phone.hideContent(false)
      log.fine('Disabled privacy screen')
    }
    return this.#next(() => guarded(log, 'Disable privacy screen error', disable, { answer: undefined }))
  }
}
