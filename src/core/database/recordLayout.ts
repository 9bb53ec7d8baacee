import type { Field, PropertyType } from './fields'
import type { ModelClass } from './model'

/** What lies in a record under one name. The value hash and the JSON text are no fields. */
export interface Property {
  readonly name: string
  readonly type: PropertyType
  readonly field?: Field<unknown>
}

/** By name: the order in which texts and lists are written. */
export function propertiesOf(model: ModelClass): readonly Property[] {
  const fields = Object.entries<Field<unknown>>(model.fields)
  const properties: Property[] = fields
    .filter(([, { encrypted, onlyId }]) => !encrypted && !onlyId)
    .map(([name, field]) => ({ name, type: field.type, field }))
  properties.push({ name: 'hashCode', type: 'Long' })
  if (fields.some(([, { encrypted }]) => encrypted)) properties.push({ name: 'encryptedJson', type: 'String' })
  return properties.sort((a, b) => (a.name < b.name ? -1 : 1))
}

/**
 * The properties of a type and of those within it, in the order of their slots. What a later version of the app adds
 * comes last, so that records of earlier versions stay readable.
 */
export type Layout = Readonly<Record<string, readonly string[]>>

export const slotName = ({ name, type }: Property) => `${name} ${type}`

export const slotWidth = (slot: string) => widths[slot.slice(slot.indexOf(' ') + 1) as PropertyType]

const widths: Readonly<Record<PropertyType, number>> = {
  Bool: 1,
  Long: 8,
  Double: 8,
  DateTime: 8,
  String: 3,
  Object: 3,
  StringList: 3,
  ObjectList: 3,
}

export function layoutOf(model: ModelClass, before: Layout = {}): Layout {
  const layout = { ...before }
  const done = new Set<ModelClass>()
  const add = (type: ModelClass) => {
    if (done.has(type)) return
    done.add(type)
    const properties = propertiesOf(type)
    const slots = before[type.modelName] ?? []
    layout[type.modelName] = [...slots, ...properties.map(slotName).filter((slot) => !slots.includes(slot))]
    for (const { field } of properties) if (field?.model) add(field.model())
  }
  add(model)
  return layout
}
