import type { Services } from '../services'
import { AppInfoService } from './appInfo'
import { NetworkConnectivityService } from './connectivity'
import { DeviceInfoService } from './deviceInfo'
import { DeviceScreenService } from './deviceScreen'
import { HapticService } from './haptics'
import { AppLifecycle } from './lifecycle'
import { LinkSource } from './links'
import { Phone } from './phone'
import { PrivacyScreenService } from './privacyScreen'
import { RemoteConfigService } from './remoteConfig'
import { ShareService } from './share'
import { KeychainService, keychainIn, PreferencesService, preferencesIn } from './storage'

/** What stands on the phone and is needed from the start; the rest comes with the screens that ask for it. */
export function registerPhone(services: Services, phone: Phone) {
  services.lazy(Phone, () => phone)
  services.lazy(PreferencesService, () => preferencesIn(phone.preferences))
  services.lazy(KeychainService, () => keychainIn(phone.keychain))
  services.lazy(AppLifecycle, () => ({ changes: phone.lifecycle }))
  services.lazy(LinkSource, () => phone)
  services.lazy(NetworkConnectivityService, () => new NetworkConnectivityService(phone))
  services.lazy(AppInfoService, () => new AppInfoService(phone))
  services.lazy(DeviceInfoService, () => new DeviceInfoService(phone))
  services.lazy(HapticService, () => new HapticService(phone))
  services.lazy(DeviceScreenService, () => new DeviceScreenService(phone))
  services.lazy(PrivacyScreenService, () => new PrivacyScreenService(phone))
  services.lazy(RemoteConfigService, () => new RemoteConfigService(phone))
  services.lazy(ShareService, () => new ShareService(phone))
}
