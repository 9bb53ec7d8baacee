import { describe, expect, test } from 'vitest'
import { date, double, list, long, optional, sortLast, text } from './fields'
import { defineModel } from './model'
import {
  activeNowQuery,
  and,
  anyOf,
  combine,
  type DatabaseFilter,
  type DatabasePropertyFilter,
  embedded,
  equalTo,
  evaluate,
  isNull,
  not,
  or,
  queryText,
} from './query'

class Attribute extends defineModel('Attribute', () => ({ code: text() })) {}
class Offer extends defineModel(
  'Offer',
  () => ({
    offerId: long(),
    name: optional(text()),
    status: text(),
    price: optional(double()),
    rank: sortLast(optional(long())),
    startDate: optional(date()),
    endDate: optional(date()),
    attributes: list(Attribute),
    tags: optional(list(text())),
  }),
  { id: 'offerId', boundTo: 'member' },
) {}

const day = 24 * 60 * 60 * 1000
const offers = [
  new Offer({ offerId: 1, name: 'Kaffee', status: 'A', price: 0.1 + 0.2, rank: 2, tags: ['hot', 'drink'] }),
  new Offer({ offerId: 2, name: 'Tee', status: 'A', price: 2, endDate: new Date(Date.now() - day), tags: [] }),
  new Offer({ offerId: 3, status: 'C', rank: 1, attributes: [new Attribute({ code: 'FUEL_E10' })] }),
  new Offer({ offerId: 4, name: 'Eis', status: 'A', price: 3, startDate: new Date(Date.now() + day) }),
]
const found = (query: Parameters<typeof evaluate<Offer>>[2]) =>
  evaluate(Offer, offers, query).map(({ offerId }) => offerId)
const is = (type: DatabasePropertyFilter['type'], property: string, more: Partial<DatabasePropertyFilter> = {}) => ({
  type,
  property,
  ...more,
})

describe('a filter finds, and the log says what was asked', () => {
  test.each<[string, DatabaseFilter, number[]]>([
    ['status = A', equalTo('status', 'A'), [1, 2, 4]],
    ['price = 0.3', equalTo('price', 0.3), [1]],
    ['tags = drink', equalTo('tags', 'drink'), [1]],
    ['name = null', isNull('name'), [3]],
    ['name contains ee', { type: 'contains', property: 'name', value: 'ee' }, [1, 2]],
    ['name matches K?ff*', is('matches', 'name', { value: 'K?ff*' }), [1]],
    ['price >= 2', is('greaterThan', 'price', { value: 2 }), [2, 4]],
    ['price > 2', is('greaterThan', 'price', { value: 2, include: false }), [4]],
    ['price between [2,3]', is('between', 'price', { value: 2, upper: 3 }), [2]],
    ['tags.length between [1,5]', is('listLength', 'tags', { value: 1, upper: 5 }), [1]],
    ['attributes.(code startsWith FUEL)', embedded('attributes', is('startsWith', 'code', { value: 'FUEL' })), [3]],
    ['(id = 1) OR (id = 3)', anyOf('id', [1, 3]), [1, 3]],
    ['', anyOf('id', []), []],
    ['(status = A) AND (NOT(name = Tee))', and(equalTo('status', 'A'), not(equalTo('name', 'Tee'))), [1, 4]],
    ['(status = A) XOR (rank = 2)', { ...or(equalTo('status', 'A'), equalTo('rank', 2)), type: 'xor' }, [2, 4]],
  ])('%s', (shown, filter, ids) => {
    expect(found({ filter })).toEqual(ids)
    expect(queryText({ filter })).toBe(`Filters: ${shown}`)
  })
})

test('a field that no record has is a mistake of the caller', () => {
  expect(() => found({ filter: equalTo('colour', 'red') })).toThrow('Unknown field "colour" of Offer')
  expect(() => found({ sort: [['colour', 'asc']] })).toThrow('Unknown field "colour" of Offer')
})

test('only what is valid at this moment is active now', () => {
  expect(found(activeNowQuery())).toEqual([1])
})

test.each<[string, 'asc' | 'desc', number[]]>([
  ['name', 'asc', [3, 4, 1, 2]],
  ['name', 'desc', [2, 1, 4, 3]],
  ['rank', 'asc', [3, 1, 2, 4]],
])('by %s %s, missing values are where they belong', (property, direction, ids) => {
  expect(found({ sort: [[property, direction]] })).toEqual(ids)
})

test('a member finds a name where he looks for it', () => {
  const names = ['Zeitung', 'eBike', 'Öl', 'Obst', 'Eis'].map((name, offerId) => new Offer({ offerId, name }))
  const sorted = evaluate(Offer, names, { sort: [['name', 'asc']] }).map(({ name }) => name)
  expect(sorted).toEqual(['eBike', 'Eis', 'Obst', 'Öl', 'Zeitung'])
})

test('several sources add up: all conditions hold, and the narrowest page is cut last', () => {
  const query = combine<Offer>(
    { filter: equalTo('status', 'A'), limit: 2, offset: 1 },
    null,
    { where: ({ price }) => price !== null, description: 'priced', sort: [['price', 'desc']], limit: 5 },
    { where: ({ offerId }) => offerId > 0, description: 'known' },
  )
  expect(found(query)).toEqual([2, 1])
  expect(queryText(query)).toBe(
    'Filters: (status = A)\nInMemoryFilter: priced AND known\nSorts: price desc\nOffset: 1\nLimit: 2',
  )
})
