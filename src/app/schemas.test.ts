import { describe, expect, test } from 'vitest'
import { type ModelClass, recordId, same, stringHash } from '../core/database/model'
import { RecordBuffer } from '../core/database/recordBuffer'
import { RecordCodec } from '../core/database/recordCodec'
import { propertiesOf } from '../core/database/recordLayout'
import { t } from '../core/translations/texts'
import { moduleList } from './modules'
import schemas from './schemas.json'

interface Property {
  name: string
  type: string
  nullable: boolean
  default?: unknown
  embedded?: string
  model?: string
  json?: string | string[]
  required?: boolean
  never?: boolean
  from?: string
  of?: string | string[]
  computed?: string
  encrypted?: boolean
  boundTo?: string
}
interface Schema {
  properties: Property[]
  encryptedFields?: Property[]
  boundTo?: string
  alsoBoundTo?: string[]
  keep?: string[]
  keepAlways?: string[]
  recordId?: {
    rule: string
    value?: number
    field?: string
    restoresField?: boolean
    fields?: string[]
    separator?: string
  }
}
const collections: Record<string, Schema> = schemas.collections
const embeddedTypes: Record<string, Schema> = schemas.embeddedTypes

const stored = new Set(moduleList('brand').flatMap(({ models = [] }) => models.filter((model) => model.stored)))
const types = new Set<ModelClass>()
const collect = (model: ModelClass) => {
  if (types.has(model)) return
  types.add(model)
  for (const { field } of propertiesOf(model)) if (field?.model) collect(field.model())
}
for (const model of stored) collect(model)

const schemaOf = ({ modelName }: ModelClass) => collections[modelName] ?? embeddedTypes[modelName]!
const fieldsOf = ({ properties, encryptedFields = [] }: Schema) => [
  ...properties.filter(({ computed, encrypted }) => computed !== 'hash' && !encrypted),
  ...encryptedFields,
]
const at = (record: unknown, path: string) =>
  path.split('.').reduce<unknown>((value, key) => (value as Record<string, unknown> | null)?.[key], record)
const put = (answer: Record<string, unknown>, [key, ...rest]: string[], value: unknown) => {
  if (!key) return
  answer[key] = rest.length ? { ...(answer[key] as object) } : value
  put(answer[key] as typeof answer, rest, value)
}
const instant = '2027-03-31T10:00:00Z'
const fueling = t('ext.transactions.general.fueling')

/** An answer that has all the keys, or only those without which it can't be read; and what a record makes of it. */
function sample(schema: Schema, whole: boolean, depth = 0) {
  let answer: unknown = {}
  const values: Record<string, unknown> = {}
  for (const property of fieldsOf(schema)) {
    const { name, type, nullable, default: standard, embedded, from = '', json = name } = property
    // Of records that exist only as JSON, the schemas know no fields; some need a code.
    const inner =
      embedded && depth < 3 ? sample(embeddedTypes[embedded]!, whole, depth + 1) : { answer: { code: 'A' }, values: {} }
    const wrap = { tagCode: 'code', plainValue: 'value' }[from]
    const samples: Record<string, [given: unknown, read: unknown]> = {
      String: from === 'jsonText' ? [{ a: 1 }, '{"a":1}'] : [`Ä ${name}`, `Ä ${name}`],
      Long: [from === 'strict' ? 7 : '7', 7],
      Double: ['1.5', 1.5],
      Bool: [true, true],
      DateTime: [instant, from === 'endOfDay' ? new Date(2027, 2, 31, 23, 59, 59) : new Date(instant)],
      StringList: [['a'], ['a']],
      Object: [inner.answer, inner.values],
      ObjectList: wrap ? [['A'], [{ [wrap]: 'A' }]] : [[inner.answer], [inner.values]],
    }
    const [given, read] = samples[type]!
    if (json === '.') answer = given
    else if ((whole || property.required) && !property.of)
      put(answer as typeof values, [json].flat()[0]!.split('.'), given)
    const missing =
      { falseIfMissing: false, emptyIfMissing: [], fuelingText: fueling }[from] ?? (nullable ? null : standard)
    // The time of its making differs each time.
    if (standard === 'now') continue
    values[name] = !property.never && (whole || property.required || json === '.') ? read : missing
    if (from === 'fuelingText') values[name] = fueling
  }
  for (const { name, of, from = '', computed } of fieldsOf(schema)) {
    if (computed === 'copy') values[name] = values[String(of)]
    if (computed === 'rule') delete values[name]
    if (!from.startsWith('fold')) continue
    const texts = [of ?? []].flat().map((path) => at(values, path))
    const text = texts.filter(Boolean).join(' ').toLowerCase().replaceAll('ä', 'a')
    values[name] = text || (from === 'foldOrNull' ? null : '')
  }
  return { answer, values }
}

describe.each([...types].map((model) => ({ name: model.modelName, model })))('$name', ({ name, model }) => {
  const schema = schemaOf(model)

  test('has the properties of its collection', () => {
    expect(schema, `${name} is missing in schemas.json`).toBeDefined()
    const shown = (properties: { name: string; type: string; embedded?: string }[]) =>
      properties.map(({ name, type, embedded = '' }) => `${name} ${type} ${embedded}`)
    const declared = propertiesOf(model).map(({ name, type, field }) => ({
      name,
      type,
      embedded: field?.model?.().modelName,
    }))
    expect(shown(declared)).toEqual(shown(schema.properties))
  })

  test.each([
    ['a whole answer', true],
    ['the least that an answer can have', false],
  ])('reads %s, and comes back from the disk equal', (_, whole) => {
    const { answer, values } = sample(schema, whole)
    const record = model.fromJson(answer)
    expect(record).toMatchObject(values)
    const codec = new RecordCodec(model)
    const buffer = new RecordBuffer(new Uint8Array(codec.estimate(record)))
    codec.write(record, buffer)
    expect(same(codec.read(buffer, 0, model.stored && recordId(model, record)), record, true)).toBe(true)
  })

  test('fails without what it needs', () => {
    for (const { name, json = name } of fieldsOf(schema).filter(({ required }) => required)) {
      const nothing = Object.fromEntries([json].flat().map((key) => [key, null]))
      expect(() => model.fromJson({ ...(sample(schema, true).answer as object), ...nothing })).toThrow(name)
    }
  })

  if (!model.stored) return
  test('lies under its id, and is kept and cleared as its collection asks', () => {
    const { answer, values } = sample(schema, true)
    const { value, field, restoresField, fields = [], separator = '' } = schema.recordId!
    const texts = fields.map((name) => (values[name] instanceof Date ? values[name].toISOString() : values[name]))
    // Where the id is no property, the answer has it all the same.
    if (restoresField) Object.assign(answer as object, { id: '7' })
    const id = restoresField ? 7 : (value ?? (field ? values[field] : stringHash(texts.join(separator))))
    expect(recordId(model, model.fromJson(answer))).toBe(id)

    const { boundTo, keep = [], keepAlways = [], ofMember = [] } = model.stored!
    expect([boundTo].flat()).toEqual([schema.boundTo, ...(schema.alsoBoundTo ?? [])])
    expect(ofMember).toEqual(schema.properties.filter(({ boundTo }) => boundTo).map(({ name }) => name))
    // Two fields have a rule of their own: `join`.
    const joined = new Set(['socialsConnected', 'basketItems'])
    // The member's wishes have a call of their own: the rewards' list says nothing of them.
    const listed = keep.filter((name) => name !== 'wishlist')
    expect(new Set(listed)).toEqual(new Set(schema.keep?.filter((name) => !joined.has(name))))
    expect(new Set(keepAlways)).toEqual(new Set(schema.keepAlways))
  })
})
