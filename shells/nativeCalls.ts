import { parseSync } from 'vite'

type Platform = 'android' | 'ios'
export interface NativeCall {
  plugin: string
  method: string
  /** Where the call can happen. */
  on: readonly Platform[]
}

interface Node {
  type: string
  name: string
  value: string
  operator: string
  [part: string]: Node | Node[] | string
}

const both: readonly Platform[] = ['android', 'ios']
const within = (some: readonly Platform[], others: readonly Platform[]) => some.filter((one) => others.includes(one))
const isNode = (part: unknown): part is Node => !!(part as Node | null)?.type

/** What a file asks of Capacitor's plugins, on the platforms that `isAndroid()` leaves to each place. */
export function nativeCalls(source: string) {
  const calls: NativeCall[] = []
  const plugins = new Map<string, string>()

  function walk(node: Node, on: readonly Platform[]): void {
    const go = (part: unknown, there = on) => {
      if (Array.isArray(part)) for (const one of part) go(one, there)
      else if (isNode(part)) walk(part, there)
    }
    const { type } = node
    if (type === 'ImportSpecifier') plugins.set((node.local as Node).name, (node.imported as Node).name)
    else if (
      type === 'VariableDeclarator' &&
      isNode(node.init) &&
      (node.init.callee as Node)?.name === 'registerPlugin'
    )
      plugins.set((node.id as Node).name, (node.init.arguments as Node[])[0]!.value)
    else if (type === 'IfStatement' || type === 'ConditionalExpression') {
      const passing = platforms(node.test as Node)
      go(node.test)
      go(node.consequent, within(on, passing.yes))
      go(node.alternate, within(on, passing.no))
    } else if (type === 'BlockStatement') {
      let left = on
      for (const statement of node.body as Node[]) {
        go(statement, left)
        if (statement.type === 'IfStatement' && leaves(statement.consequent as Node))
          left = within(left, platforms(statement.test as Node).no)
      }
    } else {
      const { object, property } = (node.callee ?? {}) as Record<string, Node>
      const plugin = type === 'CallExpression' && object?.type === 'Identifier' && plugins.get(object.name)
      if (plugin) calls.push({ plugin, method: property!.name, on })
      for (const part of Object.values(node)) go(part)
    }
  }

  walk(parseSync('shell.ts', source).program as unknown as Node, both)
  return calls
}

/** Which platforms a check lets through, and which it keeps out: any other check does neither. */
function platforms(test: Node): { yes: readonly Platform[]; no: readonly Platform[] } {
  if (test.type === 'CallExpression' && (test.callee as Node).name === 'isAndroid')
    return { yes: ['android'], no: ['ios'] }
  if (test.type === 'UnaryExpression' && test.operator === '!') {
    const { yes, no } = platforms(test.argument as Node)
    return { yes: no, no: yes }
  }
  // Of "a && b", both let through; what is kept out may have failed at either.
  if (test.type === 'LogicalExpression' && test.operator === '&&') {
    const [left, right] = [platforms(test.left as Node), platforms(test.right as Node)]
    return { yes: within(left.yes, right.yes), no: both }
  }
  return { yes: both, no: both }
}

const leaves = (node: Node): boolean =>
  node.type === 'BlockStatement' ? (node.body as Node[]).some(leaves) : /^(Return|Throw)Statement$/.test(node.type)
