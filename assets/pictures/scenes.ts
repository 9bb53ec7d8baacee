import { type Colours, drop, light, object, ring, stage } from '../draw.ts'
import { type Drawing, splashes } from './onStage.ts'

/** A way to reach us. */
export const contact: Drawing = (colours) =>
  stage(colours, { x: 187, y: 118, r: 100 }) +
  object('envelope-simple', colours, { x: 34, y: 100, size: 84, turned: -8 }) +
  object('headset', colours, { x: 112, y: 32, size: 156, weight: '-thin' }) +
  object('chat-circle-dots', colours, { x: 248, y: 84, size: 92, tone: colours.accent }) +
  // Where they usually are, something else stands here.
  drop(40, 68, 6, colours.accent) +
  drop(348, 66, 4.5, colours.tone) +
  drop(105, 23, 4.5, colours.tone)

/** Head and shoulders; `y` is where they end. */
const person = (colours: Colours, x: number, y: number, size: number, shirt: string) => {
  const [head, line] = [size * 0.56, Math.max(3.5, size * 0.1)]
  const shoulders = `M${x - size} ${y}v${-size * 0.3}a${size} ${size * 0.86} 0 0 1 ${2 * size} 0v${size * 0.3}Z`
  const face = `<circle cx="${x}" cy="${(y - size * 1.62).toFixed(1)}" r="${head.toFixed(1)}"/>`
  const halo =
    colours.halo === 'none'
      ? ''
      : `<g stroke="${colours.halo}" stroke-width="${line + 7}"><path d="${shoulders}"/>${face}</g>`
  return `<g stroke-linejoin="round">${halo}<g stroke="${colours.line}" stroke-width="${line}"><path d="${shoulders}" fill="${shirt}"/><g fill="#FFFFFF">${face}</g></g></g>`
}

/** The member, before there is a picture. */
export const avatar: Drawing = (colours, width, height) =>
  `<clipPath id="edge"><circle cx="${width / 2}" cy="${height / 2}" r="${height / 2}"/></clipPath><g clip-path="url(#edge)"><path d="M0 0h${width}v${height}H0Z" fill="${colours.stage}"/>${person(colours, width / 2, height + 2, height * 0.36, colours.tone)}</g>`

export const inviteFriend: Drawing = (colours) =>
  stage(colours) +
  person(colours, 158, 178, 34, colours.sun) +
  person(colours, 98, 188, 44, colours.tone) +
  object('plus-circle', colours, { x: 150, y: 140, size: 62, tone: colours.accent }) +
  splashes(colours, 123, 123, 103)

/** Friends, and what they get for coming. */
export const friends: Drawing = (colours) =>
  stage(colours, { x: 172, y: 172, r: 144 }) +
  person(colours, 96, 250, 42, colours.tone) +
  person(colours, 236, 250, 42, colours.sun) +
  person(colours, 166, 262, 54, colours.accent) +
  object('gift', colours, { x: 204, y: 194, size: 108, tone: colours.accent, weight: '-thin' }) +
  splashes(colours, 172, 172, 144)

/** The loyalty card: the brand's ring and a barcode. */
export const loyaltyCard: Drawing = (colours) => {
  const edge =
    colours.halo === 'none' ? '' : `<rect width="212" height="138" rx="16" stroke="${colours.halo}" stroke-width="12"/>`
  const bars = [6, 3, 9, 4, 3, 7, 4, 10, 3, 5, 8, 3, 6]
  let x = 30
  const code = bars.map((width) => {
    const bar = `M${x} 86h${width}v30h${-width}Z`
    x += width + 6
    return bar
  })
  return (
    stage(colours, { x: 171, y: 171, r: 144 }) +
    `<g transform="rotate(-8 171 171) translate(62 106)" fill="none">${edge}<rect width="212" height="138" rx="16" fill="${light.line}" stroke="${colours.line}" stroke-width="5"/><rect x="16" y="74" width="180" height="50" rx="8" fill="#FFFFFF"/>${ring(40, 38, 19, colours.accent)}<path d="M74 31h70M74 47h42" stroke="${colours.tone}" stroke-width="6" stroke-linecap="round"/><path d="${code.join('')}" fill="#002164"/></g>` +
    object('star', colours, { x: 214, y: 194, size: 92, tone: colours.accent }) +
    splashes(colours, 171, 171, 144)
  )
}
