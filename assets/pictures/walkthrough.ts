import { type Colours, drop, object, ring, road, stage } from '../draw.ts'
import { type Drawing, splashes } from './onStage.ts'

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
  stage(colours, { x: 171, y: 171, r: 144, inside: road(colours, 188) }) +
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

/** A station of ours, by day: canopy, pumps and shop on a box of 180 by 54. */
export const forecourt = (colours: Colours) =>
  `<rect x="112" y="22" width="54" height="32" rx="2" fill="#FFFFFF"/><path d="M112 30v-6a2 2 0 0 1 2-2h50a2 2 0 0 1 2 2v6Z" fill="${colours.accent}"/><path d="M118 35h22v12h-22ZM146 35h13v19h-13Z" fill="#B1D3FF"/><path d="M26 12h5v42h-5ZM92 12h5v42h-5Z" fill="#DDE6F2"/><rect x="12" width="100" height="15" rx="3" fill="#0C479D"/><path d="M12 10h100v2a3 3 0 0 1-3 3H15a3 3 0 0 1-3-3Z" fill="${colours.accent}"/>${drop(25, 5.5, 3.6, '#FFFFFF')}<g fill="#FFFFFF" stroke="#0C479D" stroke-width="1.6"><rect x="42" y="30" width="13" height="24" rx="2"/><rect x="68" y="30" width="13" height="24" rx="2"/></g><path d="M45 35h7M71 35h7" stroke="${colours.accent}" stroke-width="2.4"/>`

/** The next station, and the way in. */
export const nextStation: Drawing = (colours) =>
  stage(colours, { x: 171, y: 171, r: 144, inside: road(colours, 176) }) +
  `<g transform="translate(28 150) scale(1.6)">${forecourt(colours)}</g>` +
  object('map-pin', colours, { x: 122, y: 40, size: 124, tone: colours.accent, weight: '-thin' }) +
  splashes(colours, 171, 171, 144)
