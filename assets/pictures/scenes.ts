import { light, object, ring, stage } from '../draw.ts'
import { type Drawing, splashes } from './onStage.ts'

/** A way to reach us. */
export const contact: Drawing = (colours) =>
  stage(colours, { x: 187, y: 118, r: 100 }) +
  object('envelope-simple', colours, { x: 74, y: 92, size: 92, turned: -8 }) +
  object('headset', colours, { x: 112, y: 32, size: 156, weight: '-thin' }) +
  object('chat-circle-dots', colours, { x: 222, y: 104, size: 84, tone: colours.accent }) +
  splashes(colours, 187, 118, 100)

/** Friends, and what they get for coming. */
export const friends: Drawing = (colours) =>
  stage(colours, { x: 172, y: 172, r: 144 }) +
  object('users-three', colours, { x: 66, y: 66, size: 212, weight: '-thin' }) +
  object('gift', colours, { x: 190, y: 182, size: 108, tone: colours.accent, weight: '-thin' }) +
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
