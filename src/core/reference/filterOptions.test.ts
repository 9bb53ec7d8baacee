import { BehaviorSubject, firstValueFrom, of } from 'rxjs'
import { beforeAll, expect, test } from 'vitest'
import { services } from '../services'
import { AttributesRepository, VyrAttributeDatabaseModel } from './attributes'
import { DictionariesRepository, VyrDictionaryDatabaseModel } from './dictionaries'
import {
  allAttributeOptions,
  attributeOptions,
  dictionaryOptions,
  type FilterOption,
  partnerOptions,
} from './filterOptions'
import { ParametersService } from './parametersService'
import { PartnersRepository, VyrPartnerDatabaseModel } from './partners'

const attribute = (code: string, name: string, visible = true) => new VyrAttributeDatabaseModel({ code, name, visible })
const attributes = [
  attribute('FUEL_SUPER', 'Super'),
  attribute('FUEL_DIESEL', 'Diesel'),
  attribute('FUEL_LPG', 'Autogas'),
  attribute('FUEL_TEST', 'Probe', false),
  attribute('SERVICE_WASH', 'Waschanlage'),
  attribute('FuelCard', 'Flottenkarte'),
  attribute('FuelOld', 'Normal'),
]
const partners = [
  new VyrPartnerDatabaseModel({ code: 'ZWEI', name: 'Zwei' }),
  new VyrPartnerDatabaseModel({ code: 'ANDERE', name: 'Andere' }),
  new VyrPartnerDatabaseModel({ code: 'OHNE' }),
]
const types = VyrDictionaryDatabaseModel.fromJson([
  { code: 'SALE', value: 'Einkauf' },
  { code: 'RETURN', value: 'Rückgabe' },
  { code: 'BONUS', value: 'Bonus' },
])

beforeAll(() => {
  const give = <T extends object>(Key: abstract new (...args: never[]) => T, fake: object) =>
    services.lazy(Key, () => fake as T)
  give(AttributesRepository, { attributes: { watch: () => of(attributes) } })
  give(PartnersRepository, { watchActive: () => of(partners) })
  give(DictionariesRepository, { dictionary: { watch: () => of(types) } })
  give(ParametersService, { watch: () => of(/Card/) })
})

const stations = [
  { partnerCode: 'ZWEI', attributes: [{ code: 'FUEL_SUPER' }, { code: 'FUEL_TEST' }, { code: 'SERVICE_WASH' }] },
  { partnerCode: 'ZWEI', attributes: [{ code: 'FUEL_DIESEL' }, { code: 'FUEL_SUPER' }] },
  { partnerCode: 'OHNE', attributes: null },
  { partnerCode: null, attributes: [] },
]
const labels = (options: readonly FilterOption[]) => options.map(({ value, label }) => `${value}: ${label}`)

test('a filter offers what occurs in the list, by name, and follows the list', () => {
  const listed = new BehaviorSubject(stations)
  const seen: string[][] = []
  attributeOptions('FUEL', listed).subscribe((options) => seen.push(labels(options)))
  listed.next([...stations])
  listed.next(stations.slice(2))
  expect(seen).toEqual([['FUEL_DIESEL: Diesel', 'FUEL_SUPER: Super'], []])
})

test.each([
  [
    'partners, one of them without a name',
    () => partnerOptions(of(stations), ({ partnerCode }) => partnerCode),
    ['OHNE: ', 'ZWEI: Zwei'],
  ],
  [
    'types in the order of their dictionary',
    () => dictionaryOptions('TRANSACTION_TYPES', of(['BONUS', null, 'SALE', 'SALE']), (type) => type),
    ['SALE: Einkauf', 'BONUS: Bonus'],
  ],
  ['what the editors have chosen, on sale or not', () => allAttributeOptions('Fuel'), ['FuelCard: Flottenkarte']],
])('a filter offers %s', async (_, options, expected) => {
  expect(labels(await firstValueFrom(options()))).toEqual(expected)
})
