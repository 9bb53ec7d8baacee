import { createRequire } from 'node:module'

interface IconSet {
  icons: Record<string, { body: string }>
}
const set: IconSet = createRequire(import.meta.url)('@iconify-json/ph/icons.json')

/** The drawing of one icon of the package, in a box of 256 and one colour. */
export function icon(name: string) {
  const found = set.icons[name]
  if (!found) throw new Error(`No icon ${name}`)
  return found.body
}
