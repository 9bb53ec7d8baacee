import { inTurn } from '../inTurn'
import { guarded } from './guarded'
import { logger } from './logger'
import type { Phone } from './phone'

const log = logger('PrivacyScreenService')

/** Hides a screen's content outside the app: in the task switcher, from screenshots. Never fails. */
export class PrivacyScreenService {
  readonly #phone: Pick<Phone, 'hideContent'>
  readonly #next = inTurn()
  #secrets = 0

  constructor(phone: Pick<Phone, 'hideContent'>) {
    this.#phone = phone
  }

  /** For views that show a secret: hidden until the last of them has called what this returns. */
  hideSecret(): () => void {
    if (!this.#secrets++) this.enable()
    let shown = true
    return () => {
      if (shown && !--this.#secrets) this.disable()
      shown = false
    }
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
