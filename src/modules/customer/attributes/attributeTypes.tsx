import type { ReactNode } from 'react'
import { formatDate, formatDateTime, isoDate } from '../../../core/format/dates'
import { formatDecimal, formatNumber, parseInteger, parseNumber } from '../../../core/format/numbers'
import type { Sheet } from '../../../core/navigation/route'
import type { VyrAttributeDatabaseModel } from '../../../core/reference/attributes'
import type { VyrDictionaryDatabaseModel } from '../../../core/reference/dictionaries'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { FieldValidator } from '../../../core/ui/fields/fieldValidator'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { InlineDateField } from '../../../core/ui/fields/InlineDateField'
import { ListField } from '../../../core/ui/fields/ListField'
import { TextField } from '../../../core/ui/fields/TextField'
import type { Customer } from '../customer'
import {
  customerAttributeDateChange,
  customerAttributeDateTimeChange,
  customerAttributeDecimalChange,
  customerAttributeFlagChange,
  customerAttributeIntegerChange,
  customerAttributeListChange,
  customerAttributeTextChange,
} from '../routes'

type Attribute = VyrAttributeDatabaseModel

/** The member is asked for a value. */
interface Question {
  field: Field<string> | Field<Date | null> | Field<readonly string[]>
  view: ReactNode
  /** As the back end takes it; null clears it. */
  answer: () => string | number | null
}

/** One kind of what the programme has added to a member, such as his licence plate. Every value is stored as text. */
interface AttributeType {
  sheet: Sheet<{ code: string }, void>
  /** What the member reads; null for a text that says no such thing. */
  format: (stored: string) => string | null
  ask: (attribute: Attribute, stored: string, dictionary: VyrDictionaryDatabaseModel | null) => Question
}

const readDate = /^(\d+)-(\d+)-(\d+)/
const readDateTime = /^(\d+)-(\d+)-(\d+) (\d+):(\d+):(\d+)/

/** A day too many is the first of the next month. */
function parse(pattern: RegExp, text: string) {
  const parts = pattern.exec(text)?.slice(1).map(Number)
  if (!parts) return null
  const [year, month, day, ...time] = parts as [number, number, number, ...number[]]
  return new Date(year, month - 1, day, ...time)
}

const timeOf = (date: Date) => date.toTimeString().slice(0, 8)
const whole = (text: string) => (/^\s*[-+]?\d+\s*$/.test(text) ? Number(text) : null)
const decimal = (text: string) => (text.trim() && Number.isFinite(Number(text)) ? Number(text) : null)
const or = <T,>(value: T | null, format: (value: T) => string) => (value === null ? null : format(value))

const rules = ({ mandatory, regex }: Attribute) => {
  const options = { optional: !mandatory }
  const validators = services.get(FormValidators)
  return { options, validators, pattern: validators.pattern(regex, options, () => t('core.validation.attribute')) }
}

/** `read` takes what is stored, `write` what the member typed: a field can show less than there is, such as two decimals. */
const number = (
  sheet: AttributeType['sheet'],
  name: 'integer' | 'decimal',
  read: (stored: string) => number | null,
  format: (value: number) => string,
  write: (typed: string) => number | null,
): AttributeType => ({
  sheet,
  format: (stored) => or(read(stored), format),
  ask(attribute, stored) {
    const { options, validators, pattern } = rules(attribute)
    const { rules: ofKind } = name === 'decimal' ? validators.decimal() : validators.numberRange()
    const shown = or(read(stored), format) ?? stored
    const field = new Field(shown, new FieldValidator([...ofKind, ...(pattern?.rules ?? [])], options))
    return {
      field,
      view: (
        <TextField
          name={`${name}_field`}
          kind="decimal"
          inputMode={name === 'integer' ? 'numeric' : 'decimal'}
          maxLength={2000}
          label={attribute.name ?? ''}
          field={field}
        />
      ),
      // What he hasn't touched goes back as it came.
      answer: () => (field.value === shown ? (read(stored) ?? (stored || null)) : write(field.value)),
    }
  },
})

const date = (
  sheet: AttributeType['sheet'],
  pattern: RegExp,
  format: (date: Date) => string,
  write: (date: Date) => string,
): AttributeType => ({
  sheet,
  format: (stored) => or(parse(pattern, stored), format),
  ask(attribute, stored) {
    const { options, validators } = rules(attribute)
    const start = parse(pattern, stored)
    const field = new Field(start, validators.date(options))
    return {
      field,
      view: (
        <InlineDateField
          label={attribute.name ?? ''}
          field={field}
          withTime={pattern === readDateTime}
          firstDate={new Date(1900, 0, 1)}
          lastDate={new Date(new Date().getFullYear() + 50, 11, 31)}
        />
      ),
      answer: () => or(field.value, write),
    }
  },
})

const yesOrNo = (stored: string) => t(stored === '1' ? 'core.common.yes' : 'core.common.no')

/** By their letters. */
const types: Readonly<Record<string, AttributeType>> = {
  S: {
    sheet: customerAttributeTextChange,
    format: (stored) => stored,
    ask(attribute, stored) {
      const field = new Field(stored, rules(attribute).pattern)
      return {
        field,
        view: <TextField name="text_field" label={attribute.name ?? ''} field={field} maxLength={2000} />,
        answer: () => field.value || null,
      }
    },
  },
  I: number(customerAttributeIntegerChange, 'integer', whole, formatNumber, parseInteger),
  R: number(customerAttributeDecimalChange, 'decimal', decimal, formatDecimal, parseNumber),
  D: date(customerAttributeDateChange, readDate, formatDate, isoDate),
  C: date(customerAttributeDateTimeChange, readDateTime, formatDateTime, (date) => `${isoDate(date)} ${timeOf(date)}`),
  B: {
    sheet: customerAttributeFlagChange,
    format: yesOrNo,
    ask(attribute, stored) {
      const { validators } = rules(attribute)
      const field = new Field<readonly string[]>(
        stored ? [stored === '1' ? '1' : '0'] : [],
        attribute.mandatory ? validators.required() : null,
      )
      return {
        field,
        view: (
          <ListField
            view="radio_box"
            name="change_radiobox"
            mark="radio"
            label={attribute.name ?? ''}
            none={!attribute.mandatory && t('customer.attribute_change.flag.none')}
            options={[
              { value: '0', label: t('customer.attribute_change.flag.no') },
              { value: '1', label: t('customer.attribute_change.flag.yes') },
            ]}
            field={field}
          />
        ),
        answer: () => field.value[0] ?? null,
      }
    },
  },
  L: {
    sheet: customerAttributeListChange,
    format: (stored) => stored.replaceAll(',', '\n'),
    ask(attribute, stored, dictionary) {
      const { validators } = rules(attribute)
      const several = attribute.valueType === 'L'
      const items = dictionary?.items ?? attribute.valuesList?.map((value) => ({ code: value, value })) ?? []
      const field = new Field<readonly string[]>(
        stored ? (several ? stored.split(',') : [stored]) : [],
        attribute.mandatory ? validators.required() : null,
      )
      return {
        field,
        view: (
          <ListField
            name="attribute_item_tap"
            itemType="Customer attribute list item"
            mark={several ? 'box' : 'one'}
            label={attribute.name ?? ''}
            options={items.map(({ code, value }) => ({ value: code, label: readable(attribute, value ?? '') }))}
            field={field}
          />
        ),
        answer: () => field.value.join(',') || null,
      }
    },
  },
}

function readable({ valueType }: Attribute, stored: string) {
  return (stored && types[valueType ?? '']?.format(stored)) || stored
}

/** How the member changes it; one of an unknown kind can't be changed. */
export const typeOf = ({ dictDomain, valuesList, valueType }: Attribute) =>
  types[dictDomain || valuesList?.length ? 'L' : (valueType ?? '')]

export const attributeValueOf = ({ attributes }: Customer, { code }: Attribute) =>
  attributes?.find((one) => one.code === code)?.value || null

/** What the member reads of it, each part on a line of its own. */
export function formatAttribute(attribute: Attribute, stored: string, dictionary?: VyrDictionaryDatabaseModel | null) {
  if (!attribute.dictDomain) return readable(attribute, stored)
  const names = stored.split(',').map((code) => dictionary?.nameOf(code) ?? code)
  return names.join('\n')
}
