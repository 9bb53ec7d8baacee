import { inTurn } from '../inTurn'
import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import type { Phone } from './phone'

const log = logger('DeviceScreenService')
const full = 1
type ScreenOf = Pick<Phone, 'brightness' | 'setBrightness' | 'lifecycle'>

class DeviceScreenException extends deviceException('DeviceScreenError') {}

/** Makes the app's window bright while a code is scanned. */
export class DeviceScreenService {
  readonly #phone: ScreenOf
  readonly #next = inTurn()
  #codes = 0

  constructor(phone: ScreenOf) {
    this.#phone = phone
    // Some phones keep an app's brightness when the member has left it.
    phone.lifecycle.subscribe((state) => {
      if (this.#codes) this.#change(state === 'resumed')
    })
  }

  /**
   * For views that show a code: full brightness until the last of them has called what this returns.
   * `useEffect(() => services.get(DeviceScreenService).showCode(), [])`
   */
  showCode(): () => void {
    if (!this.#codes++) this.#change(true)
    let shown = true
    return () => {
      if (shown && !--this.#codes) this.#change(false)
      shown = false
    }
  }

  setFullBrightness() {
    const set = async () => {
      if ((await this.#phone.brightness()) === full) return log.fine('Set screen brightness to 1.0 not needed!')
      await this.#phone.setBrightness(full)
      log.fine('Set screen brightness to 1.0')
    }
    return this.#next(() => guarded(log, 'Set screen brightness error: ', set, { fail: DeviceScreenException }))
  }

  resetBrightness() {
    const reset = async () => {
      await this.#phone.setBrightness(null)
      log.fine('Reset screen brightness')
    }
    return this.#next(() => guarded(log, 'Reset screen brightness error: ', reset, { fail: DeviceScreenException }))
  }

  #change(bright: boolean) {
    const change = bright ? this.setFullBrightness() : this.resetBrightness()
    change.catch(() => undefined)
  }
}
