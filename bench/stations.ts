import { bool, date, double, list, local, long, one, optional, text } from '../src/core/database/fields'
import { defineModel } from '../src/core/database/model'
import { searchText } from '../src/core/database/searchText'

class Address extends defineModel('Address', () => ({
  city: optional(text()),
  street: optional(text()),
  postalCode: optional(text()),
  latitude: optional(double()),
  longitude: optional(double()),
})) {}
class Attribute extends defineModel('Attribute', () => ({ code: text(), value: optional(text()) })) {}
class OpeningHours extends defineModel('OpeningHours', () => ({
  day: optional(text()),
  from: optional(text()),
  to: optional(text()),
})) {}

export class Station extends defineModel(
  'Station',
  () => ({
    locationId: long({ json: 'id' }),
    code: optional(text()),
    name: text(),
    description: optional(text()),
    status: optional(text()),
    partnerCode: optional(text()),
    partnerName: optional(text()),
    lastModify: optional(date()),
    mobilePaymentEnabled: optional(bool()),
    issuancePointsLimit: optional(long()),
    helperDistance: local(optional(double())),
    helperSearch: searchText(['name', 'address.city']),
    address: optional(one(Address)),
    attributes: optional(list(Attribute)),
    openingHours: optional(list(OpeningHours)),
  }),
  { id: 'locationId', boundTo: 'programme' },
) {}

const syllables =
  'wasch an la ge bis tro ge trän ke öff nungs zei ten täg lich mit glie der kar te punk säu le rei fen'.split(' ')
let state = 1
const random = (below: number) => {
  state = (state * 48_271) % 2_147_483_647
  return state % below
}
const word = () => Array.from({ length: 1 + random(4) }, () => syllables[random(syllables.length)]).join('')
const phrase = (length: number) => Array.from({ length }, word).join(' ')

/** About 2 KB each. */
export const stations = (count: number) =>
  Array.from({ length: count }, (_, at) =>
    Station.fromJson({
      id: at + 1,
      code: `DE${at}`,
      name: `Ruvo ${phrase(2)} ${at}`,
      description: phrase(130),
      status: at % 3 ? 'O' : 'C',
      partnerCode: 'RUVO',
      partnerName: 'Ruvo Deutschland',
      lastModify: new Date(1.8e12 + at * 1e6).toISOString(),
      mobilePaymentEnabled: at % 2 === 0,
      issuancePointsLimit: 1000,
      address: {
        city: word(),
        street: `${word()}weg ${at % 100}`,
        postalCode: String(10_000 + at),
        latitude: 47 + (at % 700) / 100,
        longitude: 6 + (at % 800) / 100,
      },
      attributes: Array.from({ length: 8 }, (_, a) => ({ code: `${a % 2 ? 'FUEL' : 'SERVICE'}_${(at + a) % 30}` })),
      openingHours: ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'].map((day) => ({ day, from: '06:00', to: '22:00' })),
    }),
  )
