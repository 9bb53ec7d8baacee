import { expect, test } from 'vitest'
import { bool, computed, date, double, encrypted, list, long, one, onlyId, optional, text } from './fields'
import { defineModel, same } from './model'
import { RecordBuffer } from './recordBuffer'
import { RecordCodec } from './recordCodec'
import { layoutOf } from './recordLayout'

class Tag extends defineModel('Tag', () => ({ code: text() })) {}
class Station extends defineModel(
  'Station',
  () => ({
    stationId: onlyId(long()),
    name: optional(text()),
    open: optional(bool()),
    points: optional(long()),
    price: optional(double()),
    since: optional(date()),
    tag: optional(one(Tag)),
    tags: optional(list(Tag)),
    words: optional(list(text())),
    helperSearch: optional(text()),
    title: computed(text(), ({ name }: { name: string | null }) => `Station ${name}`),
    ...encrypted({ secret: optional(text()), until: optional(date()) }),
  }),
  { id: 'stationId', boundTo: 'programme' },
) {}

const written = (record: Station, codec = new RecordCodec(Station)) => {
  const buffer = new RecordBuffer(new Uint8Array(codec.estimate(record)))
  const hash = codec.write(record, buffer)
  return { codec, buffer, hash, bytes: buffer.bytes.subarray(0, buffer.end) }
}

test('a record lies byte by byte as its format says', () => {
  class Pair extends defineModel('Pair', () => ({ b: optional(list(text())), a: long(), c: optional(text()) })) {}
  const codec = new RecordCodec(Pair)
  const buffer = new RecordBuffer(new Uint8Array(64).fill(255))
  codec.write(new Pair({ a: -2, b: ['ä', ''] }), buffer)
  const hash = [...buffer.bytes.subarray(16, 24)]
  expect([...buffer.bytes.subarray(0, buffer.end)]).toEqual([
    ...[24, 0],
    ...[254, 255, 255, 255, 255, 255, 255, 255],
    ...[24, 0, 0],
    ...[0, 0, 0],
    ...hash,
    ...[2, 0, 0, 3, 0, 0, 1, 0, 0, 0xc3, 0xa4],
  ])
})

test.each<[string, Partial<Station>]>([
  ['nothing', {}],
  ['empty values', { name: '', open: false, points: 0, price: 0, tags: [], words: [], secret: '' }],
  ['large numbers', { points: -(2 ** 53 - 1), price: 1e300, since: new Date('9999-12-31T23:59:59.999Z') }],
  ['texts of all alphabets', { name: 'Größe 加油站 🚗', words: ['', 'é'.repeat(100)], secret: '\u0000 "' }],
  ['records within', { tag: new Tag({ code: 'A' }), tags: [new Tag({ code: 'B' }), new Tag()], until: new Date(5) }],
])('%s comes back equal', (_, values) => {
  const record = new Station({ stationId: 7, ...values })
  const { codec, buffer } = written(record)
  expect(same(codec.read(buffer, 0, 7), record, true)).toBe(true)
})

test('what has no place in the format reads back as the nearest that has', () => {
  const { codec, buffer } = written(
    new Station({ price: Number.NaN, since: new Date(Number.NaN), words: ['a', null], tags: [null], name: 'a\ud83d' }),
  )
  const read = codec.read(buffer, 0)
  expect(read).toMatchObject({ price: null, since: null, words: ['a', ''], tags: [{ code: '' }], name: 'a\ufffd' })
})

test('a record of an earlier version lacks what came later', () => {
  class Earlier extends defineModel('Station', () => ({ name: optional(text()), words: optional(list(text())) })) {}
  const before = layoutOf(Earlier)
  const buffer = new RecordBuffer()
  new RecordCodec(Earlier, before).write(new Earlier({ name: 'Porz', words: ['a'] }), buffer)
  const read = new RecordCodec(Station, layoutOf(Station, before)).read(buffer, 0, 7)
  expect(same(read, new Station({ stationId: 7, name: 'Porz', words: ['a'] }))).toBe(true)
})

test('the value hash follows all but the search text', () => {
  const { hash } = written(new Station({ name: 'Porz', words: ['a', 'b'] }))
  expect(written(new Station({ name: 'Porz', words: ['a', 'b'], helperSearch: 'x' })).hash).toBe(hash)
  expect(written(new Station({ name: 'Porz', words: ['b', 'a'] })).hash).not.toBe(hash)
  expect(written(new Station({ name: 'Porz', words: ['a', 'b'], secret: 'x' })).hash).not.toBe(hash)
})
