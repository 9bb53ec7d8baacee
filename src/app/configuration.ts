import {
  ApiConfig,
  AppConfig,
  AppStoreLookupConfig,
  AppUpdateConfig,
  AuthorizationConfig,
  CardTokenizationConfig,
  CmsConfiguration,
  FirebaseSettings,
  GoogleMapsApiConfig,
  GooglePayConfig,
  MapDefaultsConfig,
  PartnerCardConfig,
  PartnerGatewayConfig,
  pinnedTo,
  WebLinksConfig,
} from '../core/configuration'
import { inShell } from '../core/device/shell/inShell'
import type { Services } from '../core/services'
import type { Settings } from './settings'

/** This programme's records, in place of the modules' defaults. */
export function configure(services: Services, settings: Settings) {
  const { platform, cms, gateway, maps, appStoreLookup, webSites } = settings
  const records = [
    new AppConfig({
      supportedLocales: ['de'],
      supportedFormFactors: ['phone'],
      // Only a shell can be installed over an earlier app.
      appMigrationEnabled: inShell,
    }),
    new AppUpdateConfig({ enabled: true }),
    new WebLinksConfig({ ownWebBaseUrls: webSites }),
    new FirebaseSettings({
      analyticsLoggingEnabled: true,
      crashReportingEnabled: true,
      webAddress: settings.outside.baseUrl,
    }),
    new MapDefaultsConfig({
      tiles: maps.tiles,
      attribution: maps.attribution,
      defaultCamera: { latitude: 51.5095, longitude: -0.1245, zoom: 6 },
    }),
    new ApiConfig({
      baseUrl: platform.baseUrl,
      apiPath: 'b2c',
      apiVersion: '5.14.0',
      pinning: pinnedTo(platform.pins),
      defaultProgramCode: 'DE_RUVO_EXTRAS',
    }),
    new CmsConfiguration({
      baseUrl: cms.baseUrl,
      apiPath: 'ccms-api',
      pinning: pinnedTo(cms.pins),
      apiKey: cms.apiKey,
      defaultProjectAlias: 'mobile_de_ruvo_extras',
      documentLinks: {
        terms: 'TERMS_AND_CONDITIONS_URL',
        gdpr: 'PRIVACY_POLICY_URL',
        faq: 'FAQ_URL',
        'products-information': 'PRODUCTS_INFORMATION_URL',
        'program-information': 'PROGRAM_INFORMATION_URL',
      },
      homeAlias: 'home',
      homeGuestAlias: 'home_guest',
      moreMenuAlias: 'more_menu',
      moreMenuGuestAlias: 'more_menu_guest',
      navigationsEnabled: true,
      translationsEnabled: true,
      cmsImagesEnabled: true,
      cmsAnimationsEnabled: true,
      themeEnabled: true,
    }),
    new AuthorizationConfig({ useNativeTokenRefresh: inShell }),
    new AppStoreLookupConfig({ country: 'de', appleId: appStoreLookup.appleId }),
    new GoogleMapsApiConfig({ baseUrl: maps.baseUrl, apiKey: maps.apiKey }),
    new PartnerCardConfig(settings.partnerCard),
    // Never the hosted page in a store's shell: on iOS the phone takes calls from every frame, so a script in that page
    // could do whatever the app can.
    new CardTokenizationConfig({ mode: 'sdk' }),
    new GooglePayConfig(settings.googlePay),
    new PartnerGatewayConfig({
      baseUrl: gateway.baseUrl,
      basePath: 'ws/rest',
      pinning: pinnedTo(gateway.pins),
      apiKeys: Object.entries(gateway.apiKeys),
      pathPrefixes: Object.entries(gateway.pathPrefixes),
    }),
  ]
  for (const record of records) services.lazy(record.constructor as new () => unknown, () => record)
}
