import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { create, type Font } from 'fontkit'
import { light, object, ring, svg } from './draw.ts'

// A picture can't use the page's typeface, so its letters are drawn as shapes.

const file = createRequire(import.meta.url).resolve(
  '@fontsource-variable/figtree/files/figtree-latin-wght-normal.woff2',
)
const weights = new Map<number, Font>()
function typeface(weight: number) {
  const font = weights.get(weight) ?? (create(readFileSync(file)) as Font).getVariation({ wght: weight })
  weights.set(weight, font)
  return font
}

interface Lettering {
  x: number
  y: number
  size: number
  weight: number
  fill: string
  spacing?: number
  /** Without it, `x` is where the text starts. */
  centred?: boolean
}

export function lettering(text: string, { x, y, size, weight, fill, spacing = 0, centred = false }: Lettering) {
  const font = typeface(weight)
  const scale = size / font.unitsPerEm
  const { glyphs, positions } = font.layout(text)
  let at = 0
  const shapes = glyphs.map((glyph, index) => {
    const shape = glyph.path.translate(at, 0).toSVG()
    at += (positions[index]?.xAdvance ?? 0) + spacing / scale
    return shape
  })
  const start = centred ? x - (at * scale) / 2 : x
  return `<path transform="translate(${start.toFixed(2)} ${y}) scale(${scale} ${-scale})" fill="${fill}" d="${shapes.join('')}"/>`
}

const name = (colour: string, accent: string) =>
  lettering('Ruv', { x: 0, y: 26, size: 27, weight: 800, fill: colour, spacing: -0.6 }) + ring(53.8, 18.8, 7.6, accent)

/** The logo in a box of 120 by 36. */
export const logo = (colour: string, accent: string) =>
  name(colour, accent) + lettering('Extras', { x: 67, y: 26, size: 17, weight: 500, fill: colour, spacing: -0.2 })
/** Only the name, in a box of 62 by 36. */
export const shortLogo = name

/** A small picture that is a button by itself: an object, and under it the word for what it opens. */
export const wordPicture = (name: string, word: string) =>
  svg(
    172,
    172,
    `<rect width="172" height="172" fill="${light.stage}"/>${object(name, light, { x: 46, y: 18, size: 80 })}${lettering(word, { x: 86, y: 138, size: 23, weight: 600, fill: light.line, centred: true })}`,
  )
