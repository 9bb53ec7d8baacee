import de from './de.json'

export type TextKey = keyof typeof de

/** A text, a link to another key (with a piece before or after it), or a pair for one and for more. */
type Entry = string | { ref: string; before?: string; after?: string } | { one: string; other: string }

const builtIn: Readonly<Record<string, Entry>> = de

export const locale = () => 'de'

/** The text of a key, with its `{placeholders}` filled. A plural goes by the value `count`. */
export function t(key: TextKey, values?: Record<string, string | number>) {
  return lookup(key, values) ?? key
}

/** For keys that are put together at run time: undefined where there is none. */
export function lookup(key: string, values: Record<string, string | number> = {}): string | undefined {
  const entry = Object.hasOwn(builtIn, key) ? builtIn[key] : undefined
  if (entry === undefined) return undefined
  if (typeof entry === 'string') return fillPlaceholders(entry, values)
  if ('one' in entry) return fillPlaceholders(values.count === 1 ? entry.one : entry.other, values)
  return `${entry.before ?? ''}${lookup(entry.ref, values) ?? ''}${entry.after ?? ''}`
}

const fillPlaceholders = (text: string, values: Record<string, string | number>) =>
  text.replace(/\{(\w+)\}/g, (whole, name) => String(values[name] ?? whole))
