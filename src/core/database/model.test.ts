import { describe, expect, test } from 'vitest'
import { anyText, bool, date, double, list, local, long, one, optional, text } from './fields'
import { defineModel, stringHash } from './model'

class Tag extends defineModel('Tag', () => ({ code: text() })) {}
class Station extends defineModel(
  'Station',
  () => ({
    stationId: long({ json: 'id' }),
    name: optional(text()),
    distance: optional(double()),
    open: bool(),
    until: optional(date({ endOfDay: true })),
    since: optional(date()),
    limit: optional(long()),
    main: optional(one(Tag)),
    tags: list(Tag),
    fuels: list(anyText()),
    favourite: local(bool()),
  }),
  { id: 'stationId', boundTo: 'programme' },
) {
  get title() {
    return `${this.name} ${this.stationId}`
  }
}
const answer = {
  id: '7',
  name: 'Porz',
  distance: 1.5,
  until: '2027-03-31',
  main: { code: 'A' },
  tags: [{ code: 'B' }],
  fuels: [95, 'E10'],
  favourite: true,
  unknown: 1,
}

test('a record is read from an answer, with its getters, its defaults and without what is ours alone', () => {
  const station = Station.fromJson(answer)
  expect(station).toMatchObject({ stationId: 7, distance: 1.5, open: false, tags: [{ code: 'B' }], favourite: false })
  expect(station.until).toEqual(new Date(2027, 2, 31, 23, 59, 59))
  expect(station.fuels).toEqual(['95', 'E10'])
  expect(station.title).toBe('Porz 7')
  expect(station.tags[0]).toBeInstanceOf(Tag)
})

describe('a value of another kind fails, and the error names the field', () => {
  test.each([
    ['id', 'x'],
    ['id', 1.5],
    ['id', 2 ** 63],
    ['limit', 1.5],
    ['distance', ''],
    ['name', 5],
    ['open', 'true'],
    ['until', 'soon'],
    ['until', '20271331'],
    ['tags', {}],
    ['main', 'A'],
  ])('%s: %j', (key, value) => {
    expect(() => Station.fromJson({ ...answer, [key]: value })).toThrow('Station.')
  })
})

test('a number that is too large to be kept is none where the record needs none', () => {
  for (const limit of [2 ** 63 - 1, '9223372036854775807'])
    expect(Station.fromJson({ ...answer, limit })).toMatchObject({ stationId: 7, limit: null })
})

test.each([
  ['2027-03-31T10:00:00+01', '2027-03-31T09:00:00Z'],
  ['2027-03-31T10:00:00-0530', '2027-03-31T15:30:00Z'],
  ['20270331T100000Z', '2027-03-31T10:00:00Z'],
  ['20270331T100000-0530', '2027-03-31T15:30:00Z'],
  ['20270331T100000.5+01', '2027-03-31T09:00:00.5Z'],
  ['20270331', '2027-03-31T00:00:00'],
])('%s is a date', (since, same) => {
  expect(Station.fromJson({ ...answer, since }).since).toEqual(new Date(same))
})

test('a text makes the same id everywhere', () => {
  expect(stringHash('')).toBe(0x811c9dc5)
  expect(stringHash('a')).toBe(0xe40c292c)
})
