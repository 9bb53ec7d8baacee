import { bool, date, double, list, local, long, one, optional, text } from '../src/core/database/fields'
import { defineModel } from '../src/core/database/model'
import { searchText } from '../src/core/database/searchText'

class Address extends defineModel('Address', {
  city: optional(text()),
  street: optional(text()),
  postalCode: optional(text()),
  latitude: optional(double()),
  longitude: optional(double()),
}) {}
class Attribute extends defineModel('Attribute', { code: text(), value: optional(text()) }) {}
class OpeningHours extends defineModel('OpeningHours', {
  day: optional(text()),
  from: optional(text()),
  to: optional(text()),
}) {}

export class Station extends defineModel(
  'Station',
  {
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
  },
  { id: 'locationId', boundTo: 'programme' },
) {}

const words = 'Waschanlage Bistro Getränke Öffnungszeiten täglich für Mitglieder mit Karte Punkte an jeder Säule'.split(
  ' ',
)
const phrase = (seed: number, length: number) =>
  Array.from({ length }, (_, at) => words[(seed * (at + 3) + (seed >> 3)) % words.length]).join(' ')

/** About 2 KB each. */
export const stations = (count: number, version = 0) =>
  Array.from({ length: count }, (_, at) =>
    Station.fromJson({
      id: at + 1,
      code: `DE${at}`,
      name: `Ruvo ${phrase(at * 7919, 2)} ${at}`,
      description: phrase(at + version, 130),
      status: at % 3 ? 'O' : 'C',
      partnerCode: 'RUVO',
      partnerName: 'Ruvo Deutschland',
      lastModify: new Date(1.8e12 + at * 1e6).toISOString(),
      mobilePaymentEnabled: at % 2 === 0,
      issuancePointsLimit: 1000,
      address: {
        city: phrase(at, 1),
        street: `${phrase(at, 1)}weg ${at % 100}`,
        postalCode: String(10_000 + at),
        latitude: 47 + (at % 700) / 100,
        longitude: 6 + (at % 800) / 100,
      },
      attributes: Array.from({ length: 8 }, (_, a) => ({ code: `${a % 2 ? 'FUEL' : 'SERVICE'}_${(at + a) % 30}` })),
      openingHours: ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'].map((day) => ({ day, from: '06:00', to: '22:00' })),
    }),
  )
