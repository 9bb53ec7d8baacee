import { expect, test } from 'vitest'
import { type ParameterName, readParameter } from './parameters'

test.each<[ParameterName, string | null, unknown]>([
  ['DEFAULT_COUNTRY', 'DE', 'DE'],
  ['DEFAULT_COUNTRY', null, null],
  ['MOBILE_PAYMENT_ENABLED_ATTRIBUTE', ' Service_MP_17\n', 'Service_MP_17'],
  ['MOBILE_PAYMENT_ENABLED_ATTRIBUTE', ' ', 'Service_MP_16'],
  ['MODELS_TIME_TO_UPDATE', '0', 0],
  ['MODELS_TIME_TO_UPDATE', '10 minutes', 120],
  ['TRACKING_ID_EXPIRATION_IN_MINUTES', '0', 15],
  ['TRACKING_ID_EXPIRATION_IN_MINUTES', '15.5', 15],
  ['MA_ANDROID_MINIMUM_VERSION', '', null],
  ['MA_ANDROID_MINIMUM_VERSION', '5.2', 0],
  ['CUSTOMER_AUTH_VIA_EMAIL', 'TRUE', false],
  ['CUSTOMER_AUTH_VIA_EMAIL', 'true', true],
  ['PHONE_PATTERN', '(', null],
  ['MAPS_DEFAULT_CAMERA_POSITION', '50.9375,6.9603,12', [50.9375, 6.9603, 12]],
  ['MAPS_DEFAULT_CAMERA_POSITION', '50.9375,6.9603', [51.5095, -0.1245, 6]],
  ['LOCATION_DETECTION_PARAMETERS', '', [10, 50, 300, 100]],
  ['LOCATION_DETECTION_PARAMETERS', '5;x;60', [10, 50, 300, 100]],
  ['LOCATION_DETECTION_PARAMETERS', '5;x;60;y', [5, 100, 60, 100]],
  ['REFUELING_PREDEFINED_AMOUNTS', null, [25, 50, 100]],
  ['REFUELING_PREDEFINED_AMOUNTS', '30;x;60', [30, 60]],
  ['REFUELING_PREDEFINED_AMOUNTS', '', []],
  ['REFUELING_AMOUNT_LIMITS', '5;10;15', [10, 140]],
  ['LOCATIONS_MAP_INLINE_FILTERS', 'Service_Shop; Fuel_Diesel;', ['Service_Shop', 'Fuel_Diesel']],
  ['CARD_BARCODE_SCANNER_TYPES', 'ean;aztec', ['ean', 'qr']],
])('%s with %j means %j', (name, text, value) => {
  expect(readParameter(name, text)).toEqual(value)
})
