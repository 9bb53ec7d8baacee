import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import type { Phone } from './phone'

const log = logger('AppInfoService')

export interface AppInfo {
  bundleId: string
  name: string
  version: string
  /** A whole number. */
  build: string
  buildSignature?: string
}

class AppInfoException extends deviceException('AppInfoError') {}

export class AppInfoService {
  readonly #phone: Pick<Phone, 'app' | 'invoke'>
  constructor(phone: Pick<Phone, 'app' | 'invoke'>) {
    this.#phone = phone
  }

  getAppInfo(): Promise<AppInfo> {
    const read = async () => ({ ...(await this.#phone.app()), buildSignature: await this.getBuildSignature() })
    return guarded(log, 'Get app info error', read, { fail: AppInfoException })
  }

  /** What the maps' back end wants to see of the installed build. */
  async getBuildSignature() {
    try {
      return (await this.#phone.invoke<string>('com.quorvan.app_info.plugin', 'getBuildSignature')) || undefined
    } catch (error) {
      log.warning(`Get build signature error: ${error}`)
      return undefined
    }
  }
}
