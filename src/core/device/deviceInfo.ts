import type { FormFactor } from '../configuration'
import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import type { Phone } from './phone'

const log = logger('DeviceInfoService')

export interface DeviceInfo {
  name?: string
  brand?: string
  manufacturer?: string
  systemName?: string
  systemVersion?: string
  model?: string
  /** Tells one installation from another; some phones have none. */
  deviceId?: string
}

export class DeviceInfoException extends deviceException('DeviceInfoError') {}

const foldables = ['fold', 'flip', 'duo', 'oppo find n', 'honor magic v']

export const isFoldable = (model: string) => foldables.some((name) => model.toLowerCase().includes(name))

/** By the shorter side in logical pixels; a foldable is a phone, however wide it opens. */
export const formFactorOf = (width: number, height: number, foldable: boolean): FormFactor =>
  !foldable && Math.min(width, height) > 600 ? 'tablet' : 'phone'

export class DeviceInfoService {
  readonly #phone: Pick<Phone, 'device' | 'hasHinge' | 'hasHuaweiServices' | 'screenSize'>
  constructor(phone: Pick<Phone, 'device' | 'hasHinge' | 'hasHuaweiServices' | 'screenSize'>) {
    this.#phone = phone
  }

  getDeviceInfo(): Promise<DeviceInfo> {
    return guarded(log, 'Get device info error', () => this.#phone.device(), { fail: DeviceInfoException })
  }

  async isFoldableDevice() {
    try {
      return (await this.#phone.hasHinge()) || isFoldable((await this.#phone.device()).model ?? '')
    } catch {
      return false
    }
  }

  async formFactor() {
    const { width, height } = this.#phone.screenSize()
    return formFactorOf(width, height, await this.isFoldableDevice())
  }

  /** H: a phone with Huawei's services instead of Google's. The back ends know the push systems by these letters. */
  async mobileSystemCode() {
    return (await this.#phone.hasHuaweiServices()) ? 'H' : 'A'
  }
}
