import { readFileSync } from 'node:fs'
import { write } from '../edit.ts'

interface Member {
  name: string
  isStatic: boolean
  type: string
  /** null: a field. */
  parameters: string[] | null
}

interface Type {
  path: string
  name: string
  isInterface: boolean
  parameters: string
  parents: string[]
  members: Member[]
  inner: Type[]
}

const missingName = 'throws PackageManager.NameNotFoundException'
/** What the declarations leave out, of all that the plugins use. */
const patches: Record<string, { throws?: string; type?: string }> = {
  'android.content.pm.PackageManager.getApplicationInfo': { throws: missingName },
  'android.content.pm.PackageManager.getPackageInfo': { throws: missingName },
  'android.content.pm.Signature.toByteArray': { type: 'byte[]' },
  'android.util.Base64.decode': { type: 'byte[]' },
  'android.os.LocaleList.forLanguageTags': { type: 'android.os.LocaleList' },
  'android.app.Notification.when': { type: 'long' },
}

/**
 * Writes Android's own classes as Java that only says what there is, from declarations made for JavaScript. Those know
 * one kind of number: a method stands here once for each kind that it may mean.
 */
export function writeFramework(declarations: string, folder: string) {
  for (const type of readTypes(readFileSync(declarations, 'utf8').split('\n'))) {
    if (!type.path.startsWith('android.')) continue
    const home = type.path.slice(0, type.path.lastIndexOf('.'))
    write(`${folder}/${type.path.replaceAll('.', '/')}.java`, `package ${home};\n\n${java(type)}\n`)
  }
}

function readTypes(lines: string[]) {
  const all = new Map<string, Type>()
  const outer: Type[] = []
  /** The modules and classes around a line. */
  const around: string[] = []
  let own: Type | undefined
  let inImplementation = false
  for (const line of lines.map((line) => line.trim())) {
    if (inImplementation) {
      inImplementation = line !== '});'
      continue
    }
    const [, module] = /^(?:declare|export) module (\w+) \{/.exec(line) ?? []
    const [, name, parameters = '', parent, interfaces] =
      /^export (?:abstract )?class (\w+)(<[^{]*?>)?\s+(?:extends ([^{]*?))?(?:implements ([^{]*?))?\s*\{/.exec(line) ??
      []
    if (module) around.push(module)
    else if (name) {
      const home = all.get(around.join('.'))
      around.push(name)
      own = {
        path: around.join('.'),
        name,
        isInterface: false,
        parameters: parameters.replace(/ extends [^,>]+/g, ''),
        parents: [parent ?? '', ...split(interfaces ?? '')].map((type) => typeOf(type).replace(/<.*/, '')),
        members: [],
        inner: [],
      }
      all.set(own.path, own)
      ;(home?.inner ?? outer).push(own)
    } else if (line === '}') {
      around.pop()
      own = undefined
    } else if (own && line.startsWith('public constructor(implementation: {')) {
      own.isInterface = true
      inImplementation = !line.endsWith('});')
    } else if (own) own.members.push(...readMember(line))
  }
  return outer
}

function readMember(line: string): Member[] {
  const [, isStatic, name, list, type = 'void'] =
    /^(?:public|protected) (static )?(\w+)(?:\((.*)\))?(?:: (.*))?;$/.exec(line) ?? []
  if (!name || name === 'class') return []
  const parameters = list === undefined ? null : split(list).map((one) => typeOf(one.slice(one.indexOf(':') + 1)))
  return [{ name, isStatic: !!isStatic, type, parameters }]
}

/** At the commas that stand in no brackets. */
function split(list: string) {
  const parts = ['']
  let depth = 0
  for (const character of list) {
    if ('<({'.includes(character)) depth++
    if ('>)}'.includes(character)) depth--
    if (character === ',' && !depth) parts.push('')
    else parts[parts.length - 1] += character
  }
  return parts.map((part) => part.trim()).filter(Boolean)
}

const simple: Record<string, string> = { string: 'String', number: 'int', boolean: 'boolean', void: 'void' }
const boxed: Record<string, string> = { int: 'Integer', boolean: 'Boolean', Object: '?' }

function typeOf(declared: string): string {
  const type = declared.replace(/\/\*.*?\*\/|\s*\|\s*null/g, '').trim()
  const [, items] = /^androidNative\.Array<(.*)>$/.exec(type) ?? []
  if (items) return `${typeOf(items)}[]`
  if (/^-?\d/.test(type)) return 'int'
  if (type.startsWith('"')) return 'String'
  const [, name, parameters] = /^([\w.]+)(?:<(.*)>)?$/.exec(type) ?? []
  if (!name || name === 'any') return simple[type] ?? 'Object'
  const inner = split(parameters ?? '').map((one) => boxed[typeOf(one)] ?? typeOf(one))
  return (simple[name] ?? name) + (inner.length ? `<${inner.join(', ')}>` : '')
}

function java(type: Type, isInner = false): string {
  const parents = type.parents.filter((name) => !['Object', 'java.lang.Object'].includes(name))
  const [parent, ...interfaces] = type.isInterface ? [undefined, ...parents] : type.parents
  const lines = new Map<string, string>()
  for (const member of type.members) for (const [key, line] of javaMember(type, member)) lines.set(key, line)
  return [
    `public ${isInner ? 'static ' : ''}${type.isInterface ? 'interface' : 'class'} ${type.name}${type.parameters}`,
    parent && parent !== 'Object' ? ` extends ${parent}` : '',
    interfaces.length ? ` ${type.isInterface ? 'extends' : 'implements'} ${interfaces.join(', ')}` : '',
    ` {\n${[...lines.values(), ...type.inner.map((one) => java(one, true))].join('\n')}\n}`,
  ].join('')
}

/** Each form of a member, by what tells it from others. */
function javaMember(type: Type, { name, isStatic, type: declared, parameters }: Member): [string, string][] {
  const patch = patches[`${type.path}.${name}`]
  const answer = patch?.type ?? typeOf(declared)
  const fixed = isStatic ? 'static ' : ''
  if (!parameters) {
    const [value] = /^(-?\d+|".*")$/.exec(declared) ?? []
    const isLong = name.endsWith('_IN_MILLIS') || (answer === 'int' && Math.abs(Number(value)) > 2 ** 31)
    const start = value ? ` = ${value}${isLong ? 'L' : ''}` : type.isInterface ? ' = null' : ''
    return [[name, `public ${fixed}${value ? 'final ' : ''}${isLong ? 'long' : answer} ${name}${start};`]]
  }
  return readings(parameters).map((reading) => {
    // What is "any" there is what the caller names, or the builder itself.
    const isNamed =
      (answer === 'Object' && reading.some((one) => one.startsWith('java.lang.Class'))) ||
      (answer === 'android.os.Parcelable' && name.startsWith('getParcelable'))
    const list = reading.map((one, at) => {
      const named = isNamed ? one.replace(/^java\.lang\.Class.*/, 'Class<T>') : one
      return `${at === reading.length - 1 ? named.replace(/\[\]$/, '...') : named} p${at}`
    })
    const call = `(${list.join(', ')}) ${patch?.throws ?? ''}`
    const key = `${name}(${reading})`
    if (name === 'constructor') return [key, type.isInterface ? '' : `public ${type.name}${call} {}`]
    const result = isNamed ? '<T> T' : answer === 'Object' && type.name === 'Builder' ? type.path : answer
    return [key, `public ${fixed}${type.isInterface && !isStatic ? '' : 'native '}${result} ${name}${call};`]
  })
}

const scalars = ['int', 'long']
const arrays = ['int[]', 'long[]', 'byte[]']
/** Each way to read the parameters: what is a number there may be any of Java's, a text any sequence of characters. */
function readings(types: string[]): string[][] {
  const numbers = types.filter((type) => /^int\b/.test(type)).length
  const all = ['float', 'double'].map((kind) => types.map((type) => type.replace(/^int\b/, kind)))
  let mixed: string[][] = [[]]
  for (const type of types) {
    const kinds = type === 'int' ? scalars : type === 'int[]' ? arrays : [type]
    mixed = mixed.flatMap((before) => (numbers < 5 ? kinds : [type]).map((kind) => [...before, kind]))
  }
  return [...mixed, ...all].flatMap((reading) => [
    reading,
    reading.map((type) => (type === 'String' ? 'CharSequence' : type)),
  ])
}
