export type Form = 'zero' | 'one' | 'two' | 'few' | 'many' | 'other'
export interface Plural {
  /** What stands for the count in its texts, after a dollar. */
  parameter: string
  ordinal: boolean
  forms: Partial<Record<Form, string>>
}
export type Override = string | Plural

const forms: readonly string[] = ['zero', 'one', 'two', 'few', 'many', 'other'] satisfies Form[]

// Such a word can't name a text, so its key has a "k" before it: "continue" is `kContinue`.
const reserved = new Set(
  (
    'assert await break case catch class const continue default do else enum extends false final finally for if in ' +
    'is new null rethrow return super switch this throw true try var void while with'
  ).split(' '),
)
const asKey = (name: string) =>
  reserved.has(name) || /^\d/.test(name) ? `k_${name}`.replace(/_+(\w)/g, (_, first) => first.toUpperCase()) : name

/** The editors' texts by key. Throws when they aren't written as they should be. */
export function parseOverrides(json: string): Map<string, Override> {
  const content: unknown = json.trim() ? JSON.parse(json) : {}
  if (typeof content !== 'object' || content === null || Array.isArray(content)) throw new TypeError('No texts by key')
  const found = new Map<string, Override>()
  collect(content, '', found)
  return found
}

function collect(group: object, path: string, found: Map<string, Override>) {
  for (const [written, value] of Object.entries(group)) {
    // It describes its neighbour.
    if (written.startsWith('@')) continue
    const { name, hints } = readKey(written)
    const key = path + name
    if (typeof value === 'string' || typeof value === 'number') found.set(key, String(value))
    else if (typeof value === 'object' && value !== null) {
      const plural = readPlural(value, hints)
      if (plural) found.set(key, plural)
      else collect(value, `${key}.`, found)
    }
  }
}

/** A key can carry hints: `days(plural, param=count)`. */
function readKey(written: string) {
  const [, name = written, list] = /^(.*?)\((.*)\)$/.exec(written) ?? []
  const hints = new Map<string, string>()
  for (const hint of list?.split(',') ?? []) {
    const [, word, value = ''] = /^\s*(\w+)\s*(?:=\s*([^=]*?)\s*)?$/.exec(hint) ?? []
    if (!word) throw new TypeError(`"${hint}" is no hint`)
    hints.set(word, value)
  }
  return { name: asKey(name), hints }
}

function readPlural(value: object, hints: ReadonlyMap<string, string>): Plural | undefined {
  const entries = Object.entries(value).flatMap(([names, text]) => names.split(',').map((name) => [name.trim(), text]))
  const isPlural = entries.length > 0 && entries.every(([name]) => forms.includes(name))
  if (!isPlural || hints.has('map')) return undefined
  return {
    parameter: hints.get('param') || 'n',
    ordinal: hints.has('ordinal'),
    forms: Object.fromEntries(entries.map(([name, text]) => [name, String(text)])),
  }
}
