/** Where a value comes from, when it is loaded, and what its text means. */
interface Parameter<T> {
  readonly source: 'platform' | 'cms'
  /** refresh: loaded again at the start and on return to the app. preload: also before the first screen. */
  readonly start?: 'refresh' | 'preload'
  /** null: the text can't be read. */
  readonly read: (text: string) => T | null
  readonly fallback: T
  /** What an empty text means, where that isn't the default. */
  readonly empty?: T
}
type Kind<T> = Pick<Parameter<T>, 'read' | 'fallback' | 'empty'>

const platform = <T>(kind: Kind<T>, start?: Parameter<T>['start']): Parameter<T> => ({
  ...kind,
  source: 'platform',
  start,
})
const cms = <T>(kind: Kind<T>, start?: Parameter<T>['start']): Parameter<T> => ({ ...kind, source: 'cms', start })

const text: Kind<string | null> = { fallback: null, read: (value) => value }
const codeOr = (fallback: string): Kind<string> => ({ fallback, read: (value) => value.trim() || null })
const flag: Kind<boolean> = { fallback: false, read: (value) => value === 'true' }

const pattern: Kind<RegExp | null> = {
  fallback: null,
  read(value) {
    try {
      return new RegExp(value)
    } catch {
      return null
    }
  },
}

const readNumber = (value: string) => {
  const read = value.trim() ? Number(value) : Number.NaN
  return Number.isFinite(read) ? read : null
}

const number = (fallback: number): Kind<number> => ({ fallback, read: readNumber })

const integer = <T extends number | null>(fallback: T, least = Number.NEGATIVE_INFINITY): Kind<T | number> => ({
  fallback,
  read: (value) => (/^\s*[+-]?\d+\s*$/.test(value) && Number(value) >= least ? Number(value) : null),
})

/** Without one the programme offers no updates; one that can't be read forbids no build. */
const oldestBuild: Kind<number | null> = { fallback: null, read: (value) => integer(null).read(value) ?? 0 }

interface Numbers {
  separator?: string
  /** A list of another length can't be read. */
  length?: number
  /** What stands in for an unreadable one at each place, if all are there; without it, those that can be read count. */
  unreadable?: readonly number[]
}
const numbers = (
  fallback: readonly number[],
  { separator = ';', length, unreadable }: Numbers = {},
): Kind<readonly number[]> => ({
  fallback,
  read(value) {
    const parts = value.split(separator).map(readNumber)
    if (unreadable) return parts.length < unreadable.length ? null : unreadable.map((stand, at) => parts[at] ?? stand)
    const all = parts.filter((one) => one !== null)
    return length === undefined || all.length === length ? all : null
  },
})

const codes: Kind<readonly string[]> = { fallback: [], read: splitCodes }

function splitCodes(value: string) {
  return value
    .split(';')
    .map((code) => code.trim())
    .filter(Boolean)
}

const barcodeTypes = ['qr', 'ean', 'code128', 'itf'] as const
export type VyrBarcodeDisplayType = (typeof barcodeTypes)[number]
const barcodeType = (value: string) => barcodeTypes.find((type) => type === value) ?? 'qr'
const barcode: Kind<VyrBarcodeDisplayType> = { fallback: 'qr', read: barcodeType }
const barcodes: Kind<readonly VyrBarcodeDisplayType[]> = {
  fallback: ['qr'],
  read: (value) => splitCodes(value).map(barcodeType),
}

/** Every setting that the back ends deliver. */
export const parameters = {
  // These two come first: the member may be at the till already.
  /** Turns the card number into the number in the barcode; without a valid rule the card number is used as it is. */
  IDENTIFIER_BARCODE_FORMAT: platform(text, 'preload'),
  /** Kind of barcode on the member's card. */
  CARD_BARCODE_TYPE: cms(barcode, 'preload'),
  /** The programme's language; fetched, read by no screen. */
  DEFAULT_LANGUAGE: platform(text, 'preload'),
  /** The country that forms and payments start with; without it there is none. */
  DEFAULT_COUNTRY: platform(text, 'preload'),
  /** The currency of money without one; without it, or when unknown: see DEFAULT_CURRENCY_SYMBOL. */
  DEFAULT_CURRENCY: platform(text, 'preload'),
  /** The symbol when DEFAULT_CURRENCY isn't among the currencies; without it the first known currency is the default one. */
  DEFAULT_CURRENCY_SYMBOL: platform(text, 'preload'),
  /** Checks e-mail addresses in all forms; without it a required field only has to be filled in. */
  EMAIL_PATTERN: platform(pattern, 'refresh'),
  /** Checks phone numbers in all forms; without it a required field only has to be filled in. */
  PHONE_PATTERN: platform(pattern, 'refresh'),
  /** Days after an answered satisfaction survey before the app asks again. */
  SATISFACTION_SURVEY_FILLED_COOL_OF_DAYS: platform(integer(90), 'refresh'),
  /** Days after a skipped satisfaction survey before the app asks again. */
  SATISFACTION_SURVEY_OMITTED_COOL_OF_DAYS: platform(integer(90), 'refresh'),
  /** Login page for Facebook; without it Facebook isn't offered. */
  FEDERATED_LOGIN_FACEBOOK_URL: platform(text, 'refresh'),
  /** Login page for Google; without it Google isn't offered. */
  FEDERATED_LOGIN_GOOGLE_URL: platform(text, 'refresh'),
  /** Login page for Apple; Apple is never offered at present. */
  FEDERATED_LOGIN_APPLE_URL: platform(text),
  /** Appended to a station's terminal code when the app asks what can be paid with points at the pump. */
  MOBILE_TERMINAL_CODE_SUFFIX: platform(text, 'refresh'),
  /** The station attribute that says that fuel can be paid in the app. */
  MOBILE_PAYMENT_ENABLED_ATTRIBUTE: platform(codeOr('Service_MP_16'), 'refresh'),
  /** Largest radius of a station search. */
  LOCATIONS_FINDER_MAX_RADIUS: platform(integer(50000, 1), 'refresh'),
  /** An answer with this many stations counts as cut off, and the map says so; without it none does. */
  LOCATIONS_FINDER_MAX_RESULTS: platform(integer(null, 1), 'refresh'),
  /** Whether adding a card asks for its security code. */
  IDENTIFIER_CHECK_CVV2: platform(flag),
  /** Youngest age of a member; without it any birth date passes. */
  CUSTOMER_MIN_AGE: platform(integer(null)),
  /** How many security questions a member has to answer; without it none. */
  CUSTOMER_AUTH_QUESTIONS_NUMBER: platform(integer(null)),
  /** Members can log in with the e-mail address (platform's login). */
  CUSTOMER_AUTH_VIA_EMAIL: platform(flag),
  /** Members can log in with the mobile number (platform's login). */
  CUSTOMER_AUTH_VIA_PHONE_NUMBER: platform(flag),
  /** Members can log in with a user name (platform's login). */
  CUSTOMER_AUTH_VIA_LOGIN: platform(flag),
  /** Members can log in with the card number (platform's login). */
  CUSTOMER_AUTH_VIA_IDENTIFIERS: platform(flag),
  /** Whether a new member has to confirm the e-mail address (platform's registration). */
  ENROLLMENT_PROCESS_EMAIL_CONFIRMATION: platform(flag),
  /** The tier scheme when VYR_DEFAULT_RECOGNITION_SCHEMA names no known one; without it the first scheme. */
  DEFAULT_CUST_RECOGNITION_SCHEME: platform(text),
  /** Oldest build that may go on; an older one has to update; without it no update is offered. */
  MA_ANDROID_MINIMUM_VERSION: platform(oldestBuild),
  /** How long fetched data counts as fresh. */
  MODELS_TIME_TO_UPDATE: cms(integer(120), 'preload'),
  /** How long fetched stations count as fresh. */
  LOCATIONS_TIME_TO_UPDATE: cms(integer(3600), 'preload'),
  /** How often a member's points are fetched while the app is open. */
  SESSION_TIME_TO_UPDATE: cms(integer(60, 1), 'preload'),
  /** The unit of distances. */
  DISTANCE_SYSTEM_OF_UNITS: cms(text, 'preload'),
  /** What the map of stations shows without the member's position. */
  MAPS_DEFAULT_CAMERA_POSITION: cms(numbers([51.5095, -0.1245, 6], { separator: ',', length: 3 }), 'preload'),
  /** The map's zoom at the member's position. */
  MAPS_DEFAULT_CAMERA_ZOOM_LEVEL: cms(number(15), 'preload'),
  /** Finds the station that the member stands at: time-out in seconds, largest inaccuracy of the position in metres, its largest age in seconds, search radius in metres. */
  LOCATION_DETECTION_PARAMETERS: cms(numbers([10, 50, 300, 100], { unreadable: [10, 100, 300, 100] }), 'preload'),
  /** Terms of the prize draws. */
  LOTTERY_CONSENT_LINK: cms(text, 'preload'),
  /** Amounts offered at the pump; an empty text offers none. */
  REFUELING_PREDEFINED_AMOUNTS: cms({ ...numbers([25, 50, 100]), empty: [] }, 'preload'),
  /** Smallest and largest amount at the pump. */
  REFUELING_AMOUNT_LIMITS: cms(numbers([10, 140], { length: 2 }), 'preload'),
  /** A session's tracking id is replaced after this long without a call. */
  TRACKING_ID_EXPIRATION_IN_MINUTES: cms(integer(15, 1), 'preload'),
  /** Number of pumps where the station names none. */
  REFUELING_LOCATION_PUMPS_COUNT: cms(integer(4)),
  /** Filters above the map of stations. */
  LOCATIONS_MAP_INLINE_FILTERS: cms(codes),
  /** Which fuels and services the station filter offers; without it all. */
  LOCATIONS_FILTER_ATTRIBUTES_REGEX: cms(pattern),
  /** Types of transactions that the history shows; without any all. */
  VYR_DISPLAYED_TRANSACTION_TYPES: cms(codes, 'refresh'),
  /** The tier scheme of members; otherwise DEFAULT_CUST_RECOGNITION_SCHEME. */
  VYR_DEFAULT_RECOGNITION_SCHEMA: cms(text, 'refresh'),
  /** Kinds of barcodes that the card scanner reads. */
  CARD_BARCODE_SCANNER_TYPES: cms(barcodes),
  /** Kind of barcode on a coupon: the till that wants it may have no network. */
  COUPON_BARCODE_TYPE: cms(barcode, 'refresh'),
  /** Kinds of barcodes that the coupon scanner reads. */
  COUPON_BARCODE_SCANNER_TYPES: cms(barcodes),
  /** The page behind the offers card on the home screen; without it the button does nothing. */
  OFFERS_LINK: cms(text),
  /** The app's page in the store, for sharing the app; without it that isn't offered. */
  STORE_LINK_GOOGLE: cms(text),
  /** The same on devices with Huawei's services. */
  STORE_LINK_HUAWEI: cms(text),
  /** The document "terms"; without it the page "terms". */
  TERMS_AND_CONDITIONS_URL: cms(text),
  /** The document "gdpr"; without it the page "gdpr". */
  PRIVACY_POLICY_URL: cms(text),
  /** The document "faq" (brand); without it the page "faq". */
  FAQ_URL: cms(text),
  /** The document "products-information" (brand); without it the page of that name. */
  PRODUCTS_INFORMATION_URL: cms(text),
  /** The document "program-information" (brand); without it the page of that name. */
  PROGRAM_INFORMATION_URL: cms(text),
}

export type ParameterName = keyof typeof parameters
export type ParameterValue<N extends ParameterName> = (typeof parameters)[N] extends Parameter<infer T> ? T : never

/** A missing or unreadable text counts as the default, and so do most empty ones. */
export function readParameter<N extends ParameterName>(name: N, value: string | null | undefined): ParameterValue<N> {
  const { read, fallback, empty = fallback } = parameters[name] as Parameter<ParameterValue<N>>
  return value === '' ? empty : ((value ? read(value) : null) ?? fallback)
}
