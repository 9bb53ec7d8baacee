import type { FormFactor } from '../configuration'

const foldables = ['fold', 'flip', 'duo', 'oppo find n', 'honor magic v']

export const isFoldable = (model: string) => foldables.some((name) => model.toLowerCase().includes(name))

/** By the shorter side in logical pixels; a foldable is a phone, however wide it opens. */
export const formFactorOf = (width: number, height: number, model: string): FormFactor =>
  !isFoldable(model) && Math.min(width, height) > 600 ? 'tablet' : 'phone'

export abstract class DeviceInfoService {
  abstract formFactor(): Promise<FormFactor>
}

/** A browser's window is the phone, whatever its size. */
export class BrowserDeviceInfoService extends DeviceInfoService {
  async formFactor() {
    return 'phone' as const
  }
}
