import { type Colours, object, pump, ring, road, stage } from '../draw.ts'
import { type Drawing, splashes, withoutSun } from './onStage.ts'

/** Hello from the phone. */
export const hello: Drawing = (colours) =>
  stage(colours, { x: 108, y: 108, r: 92 }) +
  object('device-mobile', colours, { x: 28, y: 32, size: 152, tone: '#FFFFFF', weight: '-thin' }) +
  ring(106, 108, 20, colours.accent) +
  object('hand-waving', colours, { x: 124, y: 98, size: 82, tone: colours.sun }) +
  splashes(colours, 108, 108, 92)

const step = (colours: Colours, x: number, y: number, fill: string) => {
  const box = `x="${x}" y="${y}" width="74" height="${262 - y}" rx="8"`
  const halo = colours.halo === 'none' ? '' : `<rect ${box} fill="none" stroke="${colours.halo}" stroke-width="12"/>`
  return `${halo}<rect ${box} fill="${fill}" stroke="${colours.line}" stroke-width="5"/>`
}

/** Up the three tiers, by the litre. */
export const tiers: Drawing = (colours) =>
  stage(withoutSun(colours), { x: 171, y: 171, r: 144, inside: road(colours, 188) }) +
  step(colours, 56, 214, '#FFFFFF') +
  step(colours, 134, 182, colours.tone) +
  step(colours, 212, 146, colours.accent) +
  object('lightning', colours, { x: 54, y: 132, size: 78, tone: colours.sun }) +
  object('gauge', colours, { x: 131, y: 98, size: 80 }) +
  object('steering-wheel', colours, { x: 207, y: 56, size: 84 }) +
  `<path d="M36 262h270" stroke="${colours.floor}" stroke-width="5" stroke-linecap="round"/>` +
  splashes(colours, 171, 171, 144)

/** What there is to win: a journey, a car. */
export const prizes: Drawing = (colours) =>
  stage(colours, { x: 171, y: 171, r: 144, inside: road(colours, 188) }) +
  object('airplane-tilt', colours, { x: 44, y: 50, size: 92, turned: 10 }) +
  object('trophy', colours, { x: 86, y: 76, size: 172, tone: colours.sun, weight: '-thin' }) +
  object('car-profile', colours, { x: 176, y: 164, size: 128, tone: colours.accent, weight: '-thin' }) +
  object('confetti', colours, { x: 54, y: 190, size: 82 }) +
  splashes(colours, 171, 171, 144)

/** The next station, and the way in. */
export const nextStation: Drawing = (colours) => {
  const posts = 'M66 168h12v94h-12ZM186 168h12v94h-12Z'
  const roof = '<rect x="40" y="134" width="184" height="36" rx="8"/>'
  const halo =
    colours.halo === 'none'
      ? ''
      : `<g fill="none" stroke="${colours.halo}" stroke-width="12" stroke-linejoin="round"><path d="${posts}"/>${roof}</g>`
  return (
    stage(colours, { x: 171, y: 171, r: 144, inside: road(colours, 188) }) +
    object('storefront', colours, { x: 194, y: 156, size: 124, weight: '-thin' }) +
    `${halo}<g stroke="${colours.line}" stroke-width="5" stroke-linejoin="round"><path d="${posts}" fill="#FFFFFF"/><g fill="${colours.accent}">${roof}</g></g>` +
    ring(62, 152, 9, '#FFFFFF') +
    pump(colours, { x: 100, y: 194, width: 42, height: 68, hose: 'M142 222h6q7 0 7 7v18q0 6-5 6t-5-6', line: 4 }) +
    object('map-pin', colours, { x: 76, y: 28, size: 112, tone: colours.sun, weight: '-thin' }) +
    `<path d="M30 262h282" stroke="${colours.floor}" stroke-width="5" stroke-linecap="round"/>` +
    splashes(colours, 171, 171, 144)
  )
}
