import { type Colours, drop, object, pump, road, stage } from '../draw.ts'
import { type Drawing, splashes, withoutSun } from './onStage.ts'

/** Where things stand. */
const floor = (colour: string, x: number, y: number, width: number, line = 5) =>
  `<path d="M${x} ${y}h${width}" stroke="${colour}" stroke-width="${line}" stroke-linecap="round"/>`

/** Draws in a box of its own and fits that into the picture. */
const within =
  (boxWidth: number, boxHeight: number, draw: Drawing): Drawing =>
  (colours, width, height) => {
    const scale = Math.min(width / boxWidth, height / boxHeight)
    const [x, y] = [(width - boxWidth * scale) / 2, (height - boxHeight * scale) / 2]
    return `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) scale(${scale.toFixed(3)})">${draw(colours, boxWidth, boxHeight)}</g>`
  }

const phone =
  (screen: string): Drawing =>
  (colours) =>
    object('device-mobile', colours, { x: 76, y: 16, size: 76, tone: '#FFFFFF', weight: '-light' }) + screen

/** The way past the queue: the pump, and the phone that pays. */
export const payAtPump = within(149, 100, (colours, width, height) => {
  const tick = `<path d="M105 54l7 7 12-13" fill="none" stroke="${colours.accent}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`
  return (
    stage(colours, { x: 80, y: 50, r: 49 }) +
    phone(tick)(colours, width, height) +
    floor(colours.floor, 4, 88, 58, 4) +
    pump(colours, {
      x: 12,
      y: 22,
      width: 42,
      height: 66,
      hose: 'M54 56h6q6 0 6 6v10q0 7 7 7t7-7v-10q0-5 5-5h6',
      line: 3.6,
    })
  )
})

/** A car at the pump, the hose in its tank: what stands still, and what may move. */
export const fuellingScene = (colours: Colours) => {
  const hose = 'M122 160h8q12 0 12 12v26q0 9 9 9h17'
  return {
    hose,
    scenery:
      stage(colours, { x: 179, y: 158, r: 148, inside: road(colours, 198) }) +
      floor(colours.floor, 8, 262, 342) +
      drop(22, 66, 7, colours.accent) +
      drop(346, 118, 6, colours.tone),
    car: object('car-profile', colours, { x: 150, y: 103, size: 200, tone: colours.accent, weight: '-thin' }),
    pump: pump(colours, { x: 30, y: 104, width: 92, height: 156, hose }),
  }
}
export const fuelling = within(358, 330, (colours) => {
  const { scenery, car, pump } = fuellingScene(colours)
  return scenery + car + pump
})

/** The same car, on its way with a full tank. */
export const fuelled: Drawing = (colours) =>
  stage(withoutSun(colours), { x: 171, y: 171, r: 144, inside: road(colours, 190) }) +
  pump(colours, { x: 52, y: 122, width: 74, height: 142, hose: 'M126 172h8q10 0 10 10v34q0 12-9 12t-9-12' }) +
  floor(colours.floor, 30, 264, 282) +
  object('car-profile', colours, { x: 128, y: 114, size: 186, tone: colours.accent, weight: '-thin' }) +
  object('seal-check', colours, { x: 222, y: 56, size: 92, tone: colours.good }) +
  splashes(colours, 171, 171, 144)

/** The pump waits for its member. */
export const reserved = within(234, 135, (colours) => {
  return (
    stage(colours, { x: 117, y: 67, r: 64 }) +
    floor(colours.floor, 22, 122, 190, 4) +
    object('car-profile', colours, { x: 112, y: 42, size: 102, tone: colours.accent, weight: '-light' }) +
    pump(colours, {
      x: 42,
      y: 36,
      width: 52,
      height: 86,
      hose: 'M94 66h5q7 0 7 7v26q0 8-6 8t-6-8',
      line: 4,
    }) +
    object('check-circle', colours, { x: 22, y: 14, size: 46, tone: colours.good })
  )
})

export const pendingAtPump = within(148, 100, (colours) => {
  return (
    stage(colours, { x: 78, y: 50, r: 49 }) +
    floor(colours.floor, 4, 88, 140, 4) +
    object('car-profile', colours, { x: 58, y: 20, size: 90, tone: colours.accent, weight: '-light' }) +
    pump(colours, { x: 10, y: 22, width: 40, height: 66, hose: 'M50 48h4q5 0 5 5v9q0 4 4 4h6', line: 3.6 })
  )
})

/** Paying in the shop: the code on its screen, the phone that reads it. */
export const payInShop = within(337, 220, (colours) => {
  return (
    stage(colours, { x: 168, y: 108, r: 100, inside: road(colours, 202) }) +
    floor(colours.floor, 30, 195, 276) +
    object('storefront', colours, { x: 50, y: 38, size: 182, weight: '-thin' }) +
    object('device-mobile', colours, { x: 182, y: 62, size: 146, tone: '#FFFFFF', weight: '-thin' }) +
    object('qr-code', { ...colours, halo: 'none' }, { x: 229, y: 108, size: 52, tone: colours.accent }) +
    splashes(colours, 168, 108, 100)
  )
})

/** What the first fuelling brings: points from the pump. */
export const welcomePoints: Drawing = (colours) =>
  stage(colours, { x: 171, y: 171, r: 144, inside: road(colours, 188) }) +
  floor(colours.floor, 48, 262, 152) +
  pump(colours, {
    x: 72,
    y: 96,
    width: 104,
    height: 166,
    hose: 'M176 138h12q16 0 16 16v58q0 18-15 18-13 0-13-16',
  }) +
  object('coins', colours, { x: 196, y: 186, size: 104, tone: colours.sun, weight: '-thin' }) +
  splashes(colours, 171, 171, 144)
