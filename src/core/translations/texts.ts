import { Subject } from 'rxjs'
import { Changing } from '../changing'
import { logger } from '../device/logger'
import type de from './de.json'
import german from './de.json?raw'
import { type Form, type Override, type Plural, parseOverrides } from './overrides'

export type TextKey = keyof typeof de
/** How the keys begin that end with a name: `TextFamily<'title'>` has "coupons.home", as there is "coupons.home.title". */
export type TextFamily<Name extends string, Key = TextKey> = Key extends `${infer Family}.${Name}` ? Family : never
type Values = Readonly<Record<string, string | number>>

/** A text, a link to another key (with a piece before or after it), or a pair for one and for more. */
type Entry = string | { ref: string; before?: string; after?: string } | { one: string; other: string }
type Table = Readonly<Record<string, Entry>>

/** The languages that the app has texts in. */
export const appLocales = ['en', 'de'] as const
export type AppLocale = (typeof appLocales)[number]

const log = logger('Translations')
// Read as JSON, a table takes a fraction of the time that it takes as code.
const tables: Partial<Record<AppLocale, Table>> = { de: JSON.parse(german) }
/** What the editors deliver over the built-in texts, and as which JSON it came. */
const overrides: Partial<Record<AppLocale, ReadonlyMap<string, Override>>> = {}
const delivery: Partial<Record<AppLocale, string>> = {}
let current: AppLocale = 'de'
const locales = new Subject<AppLocale>()

/** Each new language, for those who hold content in it. */
export const localeChanges = locales.asObservable()

/** The language that the app speaks at the moment. */
export const locale = () => current

/** The texts on the screen are no longer the right ones. */
export const textChanges = new Changing()

/** The text of a key, with its `{placeholders}` filled. A plural goes by the value `count`. */
export function t(key: TextKey, values?: Values) {
  return lookup(key, values) ?? key
}

/** For keys that are put together at run time: undefined where there is none. */
export function lookup(key: string, values: Values = {}): string | undefined {
  links = 0
  const text = find(key, Number(values.count), [])
  return text === undefined ? undefined : fillPlaceholders(text, values)
}

/** What the editors have put in place of a built-in text, if they have. */
export const editedText = (key: TextKey) => (overrides[current]?.has(key) ? t(key) : undefined)

/** One value after the other, so that a value can bring a placeholder for a later one. */
const fillPlaceholders = (text: string, values: Values) =>
  Object.entries(values).reduce((filled, [name, value]) => filled.replaceAll(`{${name}}`, () => String(value)), text)

/** `LocalizationService` calls it; features ask that. */
export async function setLocale(next: AppLocale) {
  await load(next)
  if (next === current) return
  current = next
  textChanges.changed()
  locales.next(next)
}

/** Puts the editors' texts for a language in the place of those that they delivered before. */
export async function overrideTexts(language: AppLocale, json: string) {
  const table = await load(language)
  if (json === (delivery[language] ?? '{}')) return
  const delivered = parseOverrides(json)
  for (const [key, override] of delivered) {
    const plural = typeof override === 'object'
    if (Object.hasOwn(table, key) ? isPlural(table, key) === plural : !plural) continue
    delivered.delete(key)
    // A group whose only text is called "other" looks like a plural.
    const texts = plural
      ? Object.entries(override.forms).filter(([name]) => Object.hasOwn(table, `${key}.${name}`))
      : []
    for (const [name, text] of texts) delivered.set(`${key}.${name}`, text)
    if (!texts.length) log.warning(`The editors' text for ${key} has the wrong form`)
  }
  overrides[language] = delivered
  delivery[language] = json
  if (language === current) textChanges.changed()
}

async function load(language: AppLocale): Promise<Table> {
  tables[language] ??= JSON.parse((await import('./en.json?raw')).default) as Table
  return tables[language]
}

function isPlural(table: Table, key: string): boolean {
  const entry = table[key]
  return typeof entry === 'object' && ('ref' in entry ? isPlural(table, entry.ref) : true)
}

/** `resolving` holds the keys that led here: a ring of links ends at the first that comes again. */
function find(key: string, count: number, resolving: readonly string[]): string | undefined {
  if (resolving.includes(key)) return undefined
  const override = overrides[current]?.get(key)
  if (override !== undefined) return write(override, count, [...resolving, key])
  const table = tables[current]
  const entry = table && Object.hasOwn(table, key) ? table[key] : undefined
  if (entry === undefined || typeof entry === 'string') return entry
  if ('one' in entry) return count === 1 ? entry.one : entry.other
  const linked = find(entry.ref, count, [...resolving, key])
  return linked === undefined ? undefined : `${entry.before ?? ''}${linked}${entry.after ?? ''}`
}

/** Texts that name each other several times would soon be longer than a phone can hold. */
const mostLinks = 100
let links = 0

/** In an override "@:key" stands for another text, and "$n" in a plural for the count. A backslash keeps either. */
function write(override: Override, count: number, resolving: readonly string[]) {
  const text = typeof override === 'string' ? override : choose(override, count)
  return text?.replace(
    /\\([$@])|@:(?:\{([^}]+)\}|(\w+(?:\.\w+)*))|\$(?:\{(\w+)\}|(\w+))/g,
    (whole, kept, inBraces, plain, name = '', bare = '') => {
      if (kept) return kept
      if (inBraces ?? plain)
        return (++links <= mostLinks ? find(inBraces ?? plain, count, resolving) : undefined) ?? whole
      return typeof override === 'object' && (name || bare) === override.parameter ? String(count) : whole
    },
  )
}

function choose({ ordinal, forms }: Plural, count: number) {
  let form: Form = count === 1 ? 'one' : 'other'
  if (ordinal) form = new Intl.PluralRules(current, { type: 'ordinal' }).select(count)
  else if (count === 0 && forms.zero) form = 'zero'
  return forms[form] ?? forms.other
}
