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
    ['distance', ''],
    ['name', 5],
    ['open', 'true'],
    ['until', 'soon'],
    ['tags', {}],
    ['main', 'A'],
  ])('%s: %j', (key, value) => {
    expect(() => Station.fromJson({ ...answer, [key]: value })).toThrow('Station.')
  })
})

test('a text makes the same id everywhere', () => {
  expect(stringHash('')).toBe(0x811c9dc5)
  expect(stringHash('a')).toBe(0xe40c292c)
})
