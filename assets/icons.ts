import { createRequire } from 'node:module'
import svgpath from 'svgpath'

interface IconSet {
  width: number
  height: number
  icons: Record<string, { body: string; width?: number; height?: number }>
}
// Read when first needed, for the app's start needs none of them once they are drawn.
const read: (file: string) => IconSet = createRequire(import.meta.url)

/** The drawing of one icon of the package, in a box of 256 and one colour. A tenth of its unit is never seen. */
export function icon(name: string) {
  const found = read('@iconify-json/ph/icons.json').icons[name]
  if (!found) throw new Error(`No icon ${name}`)
  return found.body.replace(/ d="([^"]+)"/g, (_, path: string) => ` d="${svgpath(path).round(1)}"`)
}

/** A company's own mark, unchanged, as large as fits into the box. */
export function brandMark(name: string, x: number, y: number, width: number, height: number) {
  const brands = read('@iconify-json/logos/icons.json')
  const found = brands.icons[name]
  if (!found) throw new Error(`No brand ${name}`)
  const { body, width: w = brands.width, height: h = brands.height } = found
  return `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 ${w} ${h}">${body}</svg>`
}
