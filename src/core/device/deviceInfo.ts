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

class DeviceInfoException extends deviceException('DeviceInfoError') {}

const foldables = ['fold', 'flip', 'duo', 'oppo find n', 'honor magic v']

const isFoldable = (model: string) => foldables.some((name) => model.toLowerCase().includes(name))

export class DeviceInfoService {
  readonly #phone: Pick<Phone, 'device' | 'invoke' | 'screenSize'>
  #huawei: Promise<boolean> | undefined
  constructor(phone: Pick<Phone, 'device' | 'invoke' | 'screenSize'>) {
    this.#phone = phone
  }

  getDeviceInfo(): Promise<DeviceInfo> {
    const read = async () => {
      const device = await this.#phone.device()
      return (await this.hasHuaweiServices()) ? { ...device, deviceId: undefined } : device
    }
    return guarded(log, 'Get device info error', read, { fail: DeviceInfoException })
  }

  async isFoldableDevice() {
    if (await this.#ask('hasSystemFeature', { name: 'android.hardware.sensor.hinge_angle' })) return true
    return this.#phone.device().then(
      ({ model }) => isFoldable(model ?? ''),
      () => false,
    )
  }

  /** By the shorter side in logical pixels; a foldable is a phone, however wide it opens. */
  async formFactor(): Promise<FormFactor> {
    const { width, height } = this.#phone.screenSize()
    return Math.min(width, height) > 600 && !(await this.isFoldableDevice()) ? 'tablet' : 'phone'
  }

  /** Instead of Google's: another store, another push system, no identifier of the device. */
  hasHuaweiServices() {
    this.#huawei ??= this.#ask('hasHuaweiServices')
    return this.#huawei
  }

  /** The back ends know the push systems by these letters. */
  async mobileSystemCode() {
    return (await this.hasHuaweiServices()) ? 'H' : 'A'
  }

  async #ask(method: string, args?: object) {
    const answer = this.#phone.invoke<boolean>('com.quorvan.app_info.plugin', method, args)
    return (await answer.catch(() => false)) ?? false
  }
}
