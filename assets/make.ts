import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import theme from '../src/core/ui/theme.json' with { type: 'json' }
import { themeCss } from '../src/core/ui/themeCss.ts'
import { icons, pictures } from './catalogue.ts'
import { dark, drop, light, svg } from './draw.ts'
import { icon } from './icons.ts'

/** Writes the catalogue's files into `folder`, for the views to import. */
export function makeArtwork(folder: string) {
  const files = new Map<string, string>()
  const symbols = Object.entries(icons).map(
    ([name, source]) => `<symbol id="${name}" viewBox="0 0 256 256">${icon(source)}</symbol>`,
  )
  files.set('icons.svg', `<svg xmlns="http://www.w3.org/2000/svg">${symbols.join('')}</svg>`)
  files.set('theme.css', themeCss(theme))
  files.set(
    'favicon.svg',
    svg(32, 32, `${drop(16, 16, 15, light.accent)}<circle cx="16" cy="16" r="6" fill="#FFFFFF"/>`),
  )
  for (const [name, draw] of Object.entries(pictures)) {
    files.set(`pictures/${name}.svg`, draw(light))
    files.set(`pictures/${name}_dark.svg`, draw(dark))
  }
  // Only what has changed: a running page reloads for each file written.
  for (const [name, content] of files) {
    const path = join(folder, name)
    mkdirSync(dirname(path), { recursive: true })
    if (read(path) !== content) writeFileSync(path, content)
  }
  const made = join(folder, 'made.json')
  const before: string[] = JSON.parse(read(made) ?? '[]')
  for (const name of before) if (!files.has(name)) rmSync(join(folder, name), { force: true })
  writeFileSync(made, JSON.stringify([...files.keys()]))
}

function read(path: string) {
  try {
    return readFileSync(path, 'utf8')
  } catch {
    return undefined
  }
}
