import { beforeAll, expect, test } from 'vitest'
import { VyrAttributeDatabaseModel } from '../../../core/reference/attributes'
import { VyrDictionaryDatabaseModel } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { formatAttribute, typeOf } from './attributeTypes'

beforeAll(() =>
  services.lazy(
    FormValidators,
    () => new FormValidators({ parameter: async () => null, passwordPolicies: async () => [] }),
  ),
)

const attribute = (values: Partial<VyrAttributeDatabaseModel>) =>
  new VyrAttributeDatabaseModel({ code: 'X', ...values })
const fuels = new VyrDictionaryDatabaseModel({ code: 'FUELS', items: [{ code: 'E10', value: 'Super E10' }] as never })

test.each<[string, string, string]>([
  ['S', 'K-RU 27', 'K-RU 27'],
  ['I', '15000', '15000'],
  ['I', '12.0', '12.0'],
  ['R', '2.3456', '2,35'],
  ['R', '1,5', '1,5'],
  ['B', '1', 'Ja'],
  ['B', 'true', 'Nein'],
  ['D', '2024-05-07T08:05:00Z', '07.05.2024'],
  ['D', '2024-02-30', '01.03.2024'],
  ['D', '07.05.24', '07.05.24'],
  ['C', '2024-05-07 08:05:00', '07.05.2024 08:05'],
  ['L', 'Kaffee,Reisen', 'Kaffee\nReisen'],
  ['?', 'as it is', 'as it is'],
])('a value of type %s that is stored as "%s" reads "%s"', (valueType, stored, shown) =>
  expect(formatAttribute(attribute({ valueType }), stored)).toBe(shown),
)

test('a name stands for each code, and a code that the dictionary lacks for itself', () =>
  expect(formatAttribute(attribute({ valueType: 'L', dictDomain: 'FUELS' }), 'E10,LPG', fuels)).toBe('Super E10\nLPG'))

const list = { valuesList: ['a', 'b', 'c'] }
test.each<[string, Partial<VyrAttributeDatabaseModel>, stored: string, change: unknown, sent: unknown]>([
  ['a decimal that nobody touched keeps all its digits', { valueType: 'R' }, '2.3456', undefined, 2.3456],
  ['a decimal is written as the member’s language does', { valueType: 'R' }, '2.3456', '1,5', 1.5],
  ['an emptied number goes', { valueType: 'I' }, '15000', '', null],
  ['a whole number is sent as one', { valueType: 'I' }, '', '20000', 20000],
  ['an emptied text goes', { valueType: 'S' }, 'K-RU 27', '', null],
  ['a day too many is the next one', { valueType: 'D' }, '2024-02-30', undefined, '2024-03-01'],
  ['a time has seconds', { valueType: 'C' }, '', new Date(2024, 4, 7, 8, 5), '2024-05-07 08:05:00'],
  ['no answer is one too', { valueType: 'B' }, '1', [], null],
  ['several choices are joined', { valueType: 'L', ...list }, 'a', ['a', 'c'], 'a,c'],
  ['a choice that the list has lost stays', { valueType: 'S', ...list }, 'old', undefined, 'old'],
])('%s', (_, values, stored, change, sent) => {
  const { field, answer } = typeOf(attribute(values))!.ask(attribute(values), stored, null)
  if (change !== undefined) field.value = change as never
  expect(answer()).toBe(sent)
})

test.each<[Partial<VyrAttributeDatabaseModel>, typed: string, wrong: boolean]>([
  [{ valueType: 'R' }, '1,5', false],
  [{ valueType: 'R' }, 'abc', true],
  [{ valueType: 'I', regex: '^\\d{4}$' }, '12', true],
  [{ valueType: 'S', mandatory: true }, '', true],
  [{ valueType: 'S', regex: '^K' }, '', false],
  [{ valueType: 'S', regex: '^K' }, 'B', true],
])('%o takes "%s", or says why not: %s', (values, typed, wrong) => {
  const { field } = typeOf(attribute(values))!.ask(attribute(values), '', null)
  field.value = typed as never
  expect(field.problem !== null).toBe(wrong)
})
