import { type Colours, drop, object, ring, stage } from '../draw.ts'
import { type Layer, lottie, type Step } from './lottie.ts'

/** Grows past its size and settles. */
const popUp = (at: number): Step<number>[] => [
  { at, value: 0 },
  { at: at + 14, value: 1.12 },
  { at: at + 22, value: 1 },
]

const away: [number, number][] = [
  [-46, -30],
  [46, -34],
  [-50, 22],
  [50, 18],
  [-14, -54],
]
const flying = (colours: Colours, start: number): Layer[] =>
  away.map(([x, y], index) => ({
    drawing: drop(60, 60, 3 + (index % 3), index % 2 ? colours.tone : colours.accent, index * 60),
    move: [
      { at: start, value: [x * 0.5, y * 0.5], leave: 2 },
      { at: start + 26, value: [x, y] },
    ],
    opacity: [
      { at: start, value: 0 },
      { at: start + 8, value: 1 },
    ],
  }))

export const success = (colours: Colours) =>
  lottie({
    width: 120,
    height: 120,
    frames: 72,
    layers: [
      { drawing: drop(60, 60, 46, colours.stage), scale: popUp(0) },
      ...flying(colours, 22),
      { drawing: object('seal', colours, { x: 18, y: 18, size: 84, tone: colours.good }), scale: popUp(8) },
      {
        line: 'M46 61l10 10 19-20',
        colour: colours.line,
        width: 5,
        to: [
          { at: 26, value: 0 },
          { at: 44, value: 1 },
        ],
        opacity: [
          { at: 25, value: 0, hold: true },
          { at: 26, value: 1, hold: true },
        ],
      },
    ],
  })

export const error = (colours: Colours) =>
  lottie({
    width: 120,
    height: 120,
    frames: 72,
    layers: [
      { drawing: drop(60, 60, 46, colours.stage), scale: popUp(0) },
      {
        drawing: object('warning-circle', colours, { x: 18, y: 18, size: 84, tone: colours.bad }),
        scale: popUp(8),
        turn: [
          { at: 30, value: 0 },
          { at: 36, value: -10 },
          { at: 44, value: 9 },
          { at: 52, value: -5 },
          { at: 60, value: 0 },
        ],
      },
    ],
  })

/** The brand's ring, once around and a breath. */
export const loading = (colours: Colours) =>
  lottie({
    width: 64,
    height: 64,
    frames: 84,
    layers: [
      {
        drawing: ring(32, 32, 22, colours.accent),
        turn: [
          { at: 0, value: 0 },
          { at: 72, value: 360 },
        ],
      },
    ],
  })

/** Three drops, one after the other, while the payment is under way. */
export const processing = (colours: Colours) =>
  lottie({
    width: 96,
    height: 32,
    frames: 72,
    layers: [16, 48, 80].map((x, index) => ({
      drawing: drop(x, 20, 8, index === 1 ? colours.accent : colours.tone),
      around: [x, 20],
      move: [
        { at: index * 10, value: [0, 0] },
        { at: index * 10 + 14, value: [0, -10] },
        { at: index * 10 + 28, value: [0, 0] },
      ],
    })),
  })

/** A look around for the station nearby. */
export const detection = (colours: Colours) => {
  const wave = (start: number): Layer => ({
    line: 'M123 118a58 22 0 1 1 0 44a58 22 0 1 1 0 -44Z',
    colour: colours.accent,
    width: 4,
    around: [123, 140],
    scale: [
      { at: start, value: 0.2, leave: 2 },
      { at: start + 60, value: 1.2 },
    ],
    opacity: [
      { at: start, value: 1 },
      { at: start + 60, value: 0 },
    ],
  })
  return lottie({
    width: 246,
    height: 246,
    frames: 120,
    layers: [
      { drawing: stage(colours) + object('map-trifold', colours, { x: 48, y: 66, size: 150, weight: '-thin' }) },
      wave(0),
      wave(60),
      {
        drawing: object('map-pin', colours, { x: 78, y: 50, size: 90, tone: colours.accent }),
        move: [
          { at: 0, value: [0, 0] },
          { at: 30, value: [0, -12] },
          { at: 60, value: [0, 0] },
          { at: 90, value: [0, -12] },
          { at: 120, value: [0, 0] },
        ],
      },
    ],
  })
}
