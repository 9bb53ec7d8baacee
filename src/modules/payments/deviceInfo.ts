import { AppInfoService } from '../../core/device/appInfo'
import { logger } from '../../core/device/logger'
import { services } from '../../core/services'
import { locale } from '../../core/translations/texts'

/** What banks want to know of the phone before they take a card or set money aside. */
export interface PaymentDeviceInfo {
  acceptHeader: string
  javaEnabled: boolean
  javaScriptEnabled: boolean
  locale: string
  userAgent: string
  screenHeight: number
  screenWidth: number
  colorDepth: number
  timezoneOffsetUtcMinutes: number
}

const log = logger('PaymentDeviceInfo')
const countries = { de: 'DE', en: '' }

/** Never fails: the bank may ask more without it. */
export async function getDeviceInfo(): Promise<PaymentDeviceInfo | undefined> {
  try {
    const { name, version } = await services.get(AppInfoService).getAppInfo()
    return {
      acceptHeader: 'application/json',
      javaEnabled: false,
      javaScriptEnabled: false,
      locale: [locale(), countries[locale()]].filter(Boolean).join('_'),
      userAgent: `${name} / ${version}`,
      screenHeight: Math.trunc(screen.height * devicePixelRatio),
      screenWidth: Math.trunc(screen.width * devicePixelRatio),
      colorDepth: 24,
      timezoneOffsetUtcMinutes: -new Date().getTimezoneOffset(),
    }
  } catch (error) {
    log.severe('Get Payments device info error', error)
    return undefined
  }
}
