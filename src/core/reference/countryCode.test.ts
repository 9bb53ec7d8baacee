import { expect, test } from 'vitest'
import { alpha2Of } from './countryCode'

test.each([
  ['DE', 'DE'],
  ['DEU', 'DE'],
  ['276', 'DE'],
  ['040', 'AT'],
  ['che', 'CH'],
  ['SWE', 'SE'],
  ['XX', null],
  ['XYZ', null],
  ['000', null],
  ['150', null],
  ['', null],
  ['Deutschland', null],
])('the country %j is %j to the providers', (country, code) => {
  expect(alpha2Of(country)).toBe(code)
})
