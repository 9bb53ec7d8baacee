import svgpath from 'svgpath'
import { icon } from './icons.ts'

// One family of pictures: a stage in the shape of a drop, one object on it, one orange accent.

export interface Colours {
  stage: string
  hill: string
  road: string
  line: string
  tone: string
  accent: string
  sun: string
  cloud: string
  /** Around objects on blue or dark ground, like the edge of a sticker. */
  halo: string
}
export const light: Colours = {
  stage: '#DCEBFF',
  hill: '#C1DCFF',
  road: '#8FB4E6',
  line: '#0C479D',
  tone: '#B1D3FF',
  accent: '#F37427',
  sun: '#FAD961',
  cloud: '#FFFFFF',
  halo: 'none',
}
export const dark: Colours = {
  stage: '#0C479D',
  hill: '#1F5DB8',
  road: '#002164',
  line: '#002164',
  tone: '#B1D3FF',
  accent: '#FF960C',
  sun: '#FAD961',
  cloud: '#3B74C8',
  halo: '#FFFFFF',
}

export const svg = (width: number, height: number, inner: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${inner}</svg>`

/** A circle with one corner: the brand's mark. */
export const dropPath = (x: number, y: number, r: number, corner = r * 0.16) =>
  `M${x} ${y - r}H${x + r - corner}Q${x + r} ${y - r} ${x + r} ${y - r + corner}V${y}A${r} ${r} 0 1 1 ${x} ${y - r}Z`
export const drop = (x: number, y: number, r: number, fill: string, turned = 0) =>
  `<path d="${dropPath(x, y, r)}" fill="${fill}" transform="rotate(${turned} ${x} ${y})"/>`

const pathData = (drawing: string) => [...drawing.matchAll(/<path ([^>]*?)\/?>/g)].map((found) => found[1] ?? '')
const d = (attributes: string) => / ?d="([^"]+)"/.exec(attributes)?.[1] ?? ''
const filled = (paths: string[], fill: string) => paths.map((path) => `<path d="${path}" fill="${fill}"/>`).join('')

interface Placing {
  x: number
  y: number
  size: number
  tone?: string
  paper?: string
  turned?: number
}

/** An icon as an object: its outline filled as paper, its duotone part as tone, its lines on top. */
export function object(name: string, colours: Colours, { x, y, size, tone, paper = '#FFFFFF', turned = 0 }: Placing) {
  // The weight that gives lines of three to five pixels.
  const weight = size >= 112 ? '-thin' : size >= 74 ? '-light' : size >= 40 ? '' : '-bold'
  const scale = size / 256
  const outline = pathData(icon(name + weight)).flatMap((path) => svgpath(d(path)).abs().toString().split(/(?=M)/))
  const toned = pathData(icon(`${name}-duotone`)).filter((path) => path.includes('opacity=".2"'))
  const halo =
    colours.halo === 'none'
      ? ''
      : `<g stroke="${colours.halo}" stroke-width="${7 / scale}" stroke-linejoin="round">${filled(outline, paper)}</g>`
  return `<g transform="rotate(${turned} ${x + size / 2} ${y + size / 2}) translate(${x} ${y}) scale(${scale})">${halo}${filled(
    outline,
    paper,
  )}${filled(toned.map(d), tone ?? colours.tone)}<g color="${colours.line}">${icon(name + weight)}</g></g>`
}

const cloud = (x: number, y: number, scale: number, fill: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})" fill="${fill}"><rect y="14" width="64" height="18" rx="9"/><circle cx="24" cy="15" r="13"/><circle cx="42" cy="18" r="9"/></g>`

/** The stage of a picture of 246: everything in `inside` is cut off by the drop. */
export const stage = (colours: Colours, inside = '') =>
  `<clipPath id="stage"><path d="${dropPath(123, 123, 103)}"/></clipPath><path d="${dropPath(123, 123, 103)}" fill="${colours.stage}"/><g clip-path="url(#stage)"><path d="M0 170Q69 128 138 170T246 163V246H0Z" fill="${colours.hill}"/><circle cx="192" cy="54" r="15" fill="${colours.sun}"/>${cloud(34, 60, 0.8, colours.cloud)}${inside}</g>`

const road = (colours: Colours) =>
  `<path d="M0 196H246V246H0Z" fill="${colours.road}"/><path d="M20 219h34M84 219h34M148 219h34M212 219h34" stroke="#FFFFFF" stroke-width="5" stroke-linecap="round"/>`
const drops = (colours: Colours) => drop(18, 176, 6, colours.accent) + drop(234, 132, 4.5, colours.tone)

export const coupons = (colours: Colours) =>
  svg(
    246,
    246,
    stage(colours) +
      object('ticket', colours, { x: 44, y: 44, size: 158, turned: -10 }) +
      object('seal-percent', colours, { x: 140, y: 128, size: 72, tone: colours.accent }) +
      drops(colours),
  )

export const error = (colours: Colours) =>
  svg(
    246,
    246,
    stage(colours, road(colours)) +
      object('traffic-cone', colours, { x: 56, y: 76, size: 146, tone: colours.accent }) +
      drops(colours),
  )

/** A picture for a card: a pale ground, the drop a shade deeper, one object. */
export function cardPicture(name: string, [ground, shade, tone]: readonly [string, string, string]) {
  const colours = { ...light, halo: ground === light.line ? '#FFFFFF' : 'none' }
  return svg(
    320,
    320,
    `<rect width="320" height="320" fill="${ground}"/>${drop(160, 160, 118, shade)}${object(name, colours, { x: 70, y: 70, size: 180, tone })}`,
  )
}

export const placeholder = (colours: Colours) =>
  svg(
    163,
    163,
    `<rect width="163" height="163" fill="${colours.stage}"/><path fill-rule="evenodd" d="${dropPath(81.5, 81.5, 34)}M81.5 95.5a14 14 0 1 0 0-28 14 14 0 0 0 0 28Z" fill="${colours.hill}"/>`,
  )
