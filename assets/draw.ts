import svgpath from 'svgpath'
import { icon } from './icons.ts'
import { ownObjects } from './pictures/cups.ts'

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
  /** Where things stand, and words of the logo. */
  floor: string
  good: string
  bad: string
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
  floor: '#0C479D',
  good: '#7CCB98',
  bad: '#FF9C8F',
}
export const dark: Colours = {
  ...light,
  stage: '#0C479D',
  hill: '#1F5DB8',
  road: '#0A3780',
  line: '#002164',
  accent: '#FF960C',
  cloud: '#3B74C8',
  halo: '#FFFFFF',
  floor: '#FFFFFF',
}
/** For objects on the brand's blue, whatever the theme. */
export const onBlue: Colours = { ...light, line: '#002164', halo: '#FFFFFF', floor: '#FFFFFF' }

export const svg = (width: number, height: number, inner: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${inner}</svg>`

const short = (value: number) => Math.round(value * 100) / 100

/** A circle with one corner: the brand's mark. */
export const dropPath = (x: number, y: number, r: number, corner = r * 0.16) =>
  `M${short(x)} ${short(y - r)}h${short(r - corner)}q${short(corner)} 0 ${short(corner)} ${short(corner)}v${short(r - corner)}a${short(r)} ${short(r)} 0 1 1 ${short(-r)} ${short(-r)}Z`
export const drop = (x: number, y: number, r: number, fill: string, turned = 0) =>
  `<path d="${dropPath(x, y, r)}" fill="${fill}"${turned ? ` transform="rotate(${turned} ${x} ${y})"` : ''}/>`
/** The o of the logo: a drop with a round hole. */
export const ringPath = (x: number, y: number, r: number, hole = r * 0.41) =>
  `${dropPath(x, y, r, r * 0.21)}M${short(x)} ${short(y + hole)}a${short(hole)} ${short(hole)} 0 1 0 0 ${short(-2 * hole)} ${short(hole)} ${short(hole)} 0 0 0 0 ${short(2 * hole)}Z`
export const ring = (x: number, y: number, r: number, fill: string) =>
  `<path fill-rule="evenodd" d="${ringPath(x, y, r)}" fill="${fill}"/>`

const pathsOf = (drawing: string) => [...drawing.matchAll(/<path ([^>]*?)\/?>/g)].map((found) => found[1] ?? '')
const d = (attributes: string) => / ?d="([^"]+)"/.exec(attributes)?.[1] ?? ''

type Point = readonly [x: number, y: number]

/** An edge as a polygon, near enough to tell what lies inside. */
function polygon(edge: string) {
  const points: Point[] = []
  svgpath(edge)
    .unarc()
    .unshort()
    .iterate(([command, ...rest], _index, x, y) => {
      const [a = 0, b = 0, c = 0, d = 0, e = 0, f = 0] = rest as number[]
      if (command === 'H') points.push([a, y])
      else if (command === 'V') points.push([x, a])
      else if (command === 'C')
        for (const t of [0.25, 0.5, 0.75, 1]) {
          const at = (from: number, first: number, second: number, to: number) =>
            (1 - t) ** 3 * from + 3 * (1 - t) ** 2 * t * first + 3 * (1 - t) * t ** 2 * second + t ** 3 * to
          points.push([at(x, a, c, e), at(y, b, d, f)])
        }
      else if (command !== 'Z') points.push(command === 'Q' ? [c, d] : [a, b])
    })
  return points
}
const inside = ([x, y]: Point, corners: Point[]) =>
  corners.reduce((within, [ax, ay], index) => {
    const [bx, by] = corners[(index + 1) % corners.length]!
    return ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax ? !within : within
  }, false)

/** The outer edges of an icon, without the holes between its lines. */
function silhouette(paths: string[]) {
  const edges = paths.flatMap((path) => svgpath(path).abs().round(1).toString().split(/(?=M)/))
  const shapes = edges.map(polygon)
  return edges.filter(
    (_, index) => !shapes.some((shape, other) => other !== index && inside(shapes[index]![0]!, shape)),
  )
}

/** How far from the left of its box an icon begins, as a part of the box. */
export const leftOf = (name: string) =>
  Math.min(
    ...silhouette(pathsOf(icon(name)).map(d))
      .flatMap(polygon)
      .map(([x]) => x),
  ) / 256

export interface Placing {
  x: number
  y: number
  size: number
  tone?: string
  paper?: string
  turned?: number
  flipped?: boolean
  weight?: '-thin' | '-light' | '' | '-bold'
}

/** An icon as an object: its silhouette as paper, its duotone part as tone, its lines on top. */
export function object(name: string, colours: Colours, placing: Placing) {
  const { x, y, size, tone = colours.tone, paper = '#FFFFFF', turned = 0, flipped = false } = placing
  // The weight that gives lines of three to five pixels.
  const weight = placing.weight ?? (size >= 112 ? '-thin' : size >= 74 ? '-light' : size >= 40 ? '' : '-bold')
  const scale = size / 256
  const lines = icon(name + weight)
  const edge =
    colours.halo === 'none'
      ? ''
      : ` stroke="${colours.halo}" stroke-width="${short(Math.min(7, size / 12) / scale)}" stroke-linejoin="round"`
  const toned = pathsOf(icon(`${name}-duotone`)).filter((path) => path.includes('opacity=".2"'))
  const place = [
    turned ? `rotate(${turned} ${short(x + size / 2)} ${short(y + size / 2)})` : '',
    flipped
      ? `translate(${short(x + size)} ${short(y)}) scale(${short(-scale * 100) / 100} ${short(scale * 100) / 100})`
      : '',
    flipped ? '' : `translate(${short(x)} ${short(y)}) scale(${short(scale * 100) / 100})`,
  ]
  return `<g transform="${place.join(' ').trim()}"><g fill="${paper}"${edge}>${silhouette(pathsOf(lines).map(d))
    .map((path) => `<path d="${path}"/>`)
    .join(
      '',
    )}</g>${toned.map((path) => `<path d="${d(path)}" fill="${tone}"/>`).join('')}${lines.replaceAll('currentColor', colours.line)}</g>`
}

export const cloud = (x: number, y: number, scale: number, fill: string) =>
  `<g transform="translate(${short(x)} ${short(y)}) scale(${short(scale)})" fill="${fill}"><rect y="14" width="64" height="18" rx="9"/><circle cx="24" cy="15" r="13"/><circle cx="42" cy="18" r="9"/></g>`

/** The stage, as if it were 103 large and lay at (123, 123): everything in `inside` is cut off by the drop. */
export const stage = (colours: Colours, { x = 123, y = 123, r = 103, inside = '' } = {}) => {
  const edge = dropPath(123, 123, 103)
  const drawing = `<clipPath id="stage"><path d="${edge}"/></clipPath><g clip-path="url(#stage)"><path d="${edge}" fill="${colours.stage}"/><path d="M0 170Q69 128 138 170T246 163V246H0Z" fill="${colours.hill}"/><circle cx="192" cy="54" r="15" fill="${colours.sun}"/>${cloud(34, 60, 0.8, colours.cloud)}${inside}</g>`
  const scale = r / 103
  return scale === 1 && x === 123 && y === 123
    ? drawing
    : `<g transform="translate(${short(x - 123 * scale)} ${short(y - 123 * scale)}) scale(${short(scale * 100) / 100})">${drawing}</g>`
}

/** For the inside of a stage: a street at its foot. */
export const road = (colours: Colours, y = 196) =>
  `<path d="M0 ${y}H246V246H0Z" fill="${colours.road}"/><path d="M20 ${y + 22}h34M84 ${y + 22}h34M148 ${y + 22}h34M212 ${y + 22}h34" stroke="#FFFFFF" stroke-width="4.5" stroke-linecap="round"/>`

/** A pump of our own, where the hose must lead somewhere: the icons' line, paper and tone. */
export function pump(
  colours: Colours,
  {
    x,
    y,
    width: w,
    height: h,
    hose,
    line = 5,
  }: Record<'x' | 'y' | 'width' | 'height', number> & { hose: string; line?: number },
) {
  const box = `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${short(w * 0.14)}"/>`
  const halo =
    colours.halo === 'none'
      ? ''
      : `<g stroke="${colours.halo}" stroke-width="${line + 7}"><path d="${hose}"/>${box}</g>`
  return `<g fill="none" stroke-linecap="round" stroke-linejoin="round">${halo}<g stroke="${colours.line}" stroke-width="${line}"><path d="${hose}"/><g fill="${colours.tone}">${box}</g><rect x="${short(x + w * 0.19)}" y="${short(y + w * 0.2)}" width="${short(w * 0.62)}" height="${short(w * 0.4)}" rx="${short(w * 0.06)}" fill="#FFFFFF"/><path d="M${short(x + w * 0.3)} ${short(y + w * 0.4)}h${short(w * 0.22)}" stroke="${colours.accent}"/></g></g>${drop(short(x + w / 2), short(y + h * 0.68), short(w * 0.13), colours.accent)}`
}

/** A picture for a card: a pale ground, the drop a shade deeper, one object. */
export function cardPicture(name: string, [ground, shade, tone]: readonly [string, string, string]) {
  const colours = ground === light.line ? { ...light, halo: '#FFFFFF' } : light
  const own = ownObjects[name]
  const thing = own
    ? `<g transform="translate(70 70)">${own(colours, tone)}</g>`
    : object(name, colours, { x: 70, y: 70, size: 180, tone })
  return svg(320, 320, `<rect width="320" height="320" fill="${ground}"/>${drop(160, 160, 118, shade)}${thing}`)
}

/** A line icon as the app's own, for places where the editors bring theirs. */
export const lineIcon = (name: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" width="24" height="24"><style>svg{color:#5c6473}@media (prefers-color-scheme:dark){svg{color:#fff}}</style>${icon(name)}</svg>`
