import type { ParameterName } from './reference/parameters'

/** A configuration record: fields with defaults, which a later registration replaces as a whole. */
function record<T extends object>(defaults: T) {
  return class {
    constructor(values?: Partial<T>) {
      Object.assign(this, defaults, values)
    }
  } as new (
    values?: Partial<T>,
  ) => T
}

const seconds = (count: number) => count * 1000
const timeouts = { connectTimeout: seconds(10), sendTimeout: seconds(10), receiveTimeout: seconds(10) }

/** Base64 of the SHA-256 digests that a server's certificate or public key must have one of. */
export interface NetworkPinningConfiguration {
  type: 'none' | 'certificateSha256' | 'publicKeySha256'
  certificates: readonly string[]
  publicKeys: readonly string[]
}
const unpinned: NetworkPinningConfiguration = { type: 'none', certificates: [], publicKeys: [] }
export const pinnedTo = (publicKeys: readonly string[]): NetworkPinningConfiguration =>
  publicKeys.length ? { type: 'publicKeySha256', certificates: [], publicKeys } : unpinned

export type FormFactor = 'phone' | 'tablet'

export class AppConfig extends record({
  supportedLocales: ['en'] as readonly string[],
  supportedFormFactors: ['phone', 'tablet'] as readonly FormFactor[],
  logLevel: 'off' as 'fine' | 'info' | 'warning' | 'severe' | 'off',
  /** The age after which a cached resource is fetched again; the editors change it at run time. */
  resourceRefreshInterval: seconds(120),
  locationsRefreshInterval: seconds(3600),
  appMigrationEnabled: false,
}) {}

export class AppUpdateConfig extends record({ enabled: false }) {}

export class WebLinksConfig extends record({
  /** Links below these addresses open in the app. */
  ownWebBaseUrls: [] as readonly string[],
  /** A link handled again within this time is ignored. */
  duplicateLinkWindow: seconds(3),
}) {}

export class FirebaseSettings extends record({
  analyticsLoggingEnabled: false,
  crashReportingEnabled: false,
  /** Takes a browser's reports and has its remote configuration; a phone knows its services. */
  webAddress: '',
  remoteConfigFetchTimeout: seconds(60),
  remoteConfigMinimumFetchInterval: seconds(12 * 3600),
}) {}

/** Another service for errors alone. */
export class ErrorMonitoringSettings extends record({ enabled: false, address: '' }) {}

export class MapDefaultsConfig extends record({
  /** Where vector tiles after the OpenMapTiles scheme come from, with {z}, {x} and {y}. */
  tiles: '',
  /** Who made the map, as its licence asks to say. */
  attribution: '',
  defaultCamera: { latitude: 0, longitude: 0, zoom: 6 },
  defaultRadius: 15,
}) {}

export class ApiConfig extends record({
  baseUrl: '',
  apiPath: '',
  ...timeouts,
  apiVersion: '5.13.0',
  pinning: unpinned,
  channelCode: 'O',
  secondChannelCode: 'W',
  defaultProgramCode: '',
  /** The programme chosen at run time. */
  currentProgramCode: null as string | null,
}) {
  get programCode() {
    return this.currentProgramCode || this.defaultProgramCode
  }
}

export class CmsConfiguration extends record({
  baseUrl: '',
  apiPath: '',
  ...timeouts,
  pinning: unpinned,
  apiKey: '',
  defaultProjectAlias: '',
  /** The project chosen at run time. */
  projectAlias: null as string | null,
  /** The setting with a document's address, by the document's alias. Without an address its page is shown. */
  documentLinks: { terms: 'TERMS_AND_CONDITIONS_URL', gdpr: 'PRIVACY_POLICY_URL' } as Readonly<
    Record<string, ParameterName>
  >,
  homeAlias: null as string | null,
  homeGuestAlias: null as string | null,
  moreMenuAlias: null as string | null,
  moreMenuGuestAlias: null as string | null,
  /** Names what the search of the whole programme finds. */
  globalSearchAlias: null as string | null,
  /** Which parts of the app the editors fill. */
  navigationsEnabled: false,
  translationsEnabled: false,
  cmsImagesEnabled: false,
  cmsAnimationsEnabled: false,
  themeEnabled: false,
}) {}

export class PartnerCardConfig extends record({
  /** The page on which a member links the partner's card; without one the app doesn't offer it. */
  linkPage: '',
  /** Where the gateway has the partner's offers; without a path there are none. */
  offersPath: '',
}) {}

export class AuthorizationConfig extends record({ useNativeTokenRefresh: false }) {}

/** Where Apple's store has the app; Google's finds it by itself. */
export class AppStoreLookupConfig extends record({ country: 'us', appleId: '' }) {}

export class GoogleMapsApiConfig extends record({ baseUrl: '', ...timeouts, pinning: unpinned, apiKey: '' }) {}

export class GooglePayConfig extends record({
  /** The address of Google's script; without one nobody can pay so. */
  script: '',
  merchantId: '',
}) {}

export class CardTokenizationConfig extends record({ mode: 'hostedPage' as 'sdk' | 'hostedPage' }) {}

export class PartnerGatewayConfig extends record({
  baseUrl: '',
  basePath: '',
  connectTimeout: seconds(15),
  sendTimeout: seconds(15),
  receiveTimeout: seconds(15),
  pinning: unpinned,
  /** One key for each family of paths; the first beginning that fits counts. */
  apiKeys: [] as readonly (readonly [path: string, key: string])[],
  /** What stands before paths that begin so, such as a family that has no key of its own. */
  pathPrefixes: [] as readonly (readonly [path: string, prefix: string])[],
}) {}
