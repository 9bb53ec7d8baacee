import svgpath from 'svgpath'
import { svg } from '../draw.ts'

/** A value, or its way through the frames. `leave` and `arrive` are the speeds at both ends: 1 is even, 0 is rest. */
export type Track<Value> = Value | Step<Value>[]
export interface Step<Value> {
  at: number
  value: Value
  leave?: number
  arrive?: number
  /** Keeps its value until the next step, instead of moving there. */
  hold?: boolean
}

interface Motion {
  /** The point that stays in place when the layer turns or grows. */
  around?: [number, number]
  move?: Track<[number, number]>
  turn?: Track<number>
  /** 1 is its own size. */
  scale?: Track<number>
  opacity?: Track<number>
}
export type Layer = Motion & ({ drawing: string } | Line)
interface Line {
  line: string
  colour: string
  width: number
  /** How much of the line shows, from and to, in parts of 1. */
  from?: Track<number>
  to?: Track<number>
}

const steps = <Value>(track: Track<Value>): track is Step<Value>[] =>
  Array.isArray(track) && typeof track[0] === 'object' && track[0] !== null && 'at' in track[0]

function property<Value>(track: Track<Value>, numbers: (value: Value) => number[]) {
  if (!steps(track)) return { a: 0, k: numbers(track) }
  return {
    a: 1,
    k: track.map(({ at, value, leave = 0, arrive = 0, hold }) => ({
      t: at,
      s: numbers(value),
      ...(hold ? { h: 1 } : { o: { x: [1 / 3], y: [leave / 3] }, i: { x: [2 / 3], y: [1 - arrive / 3] } }),
    })),
  }
}
const one =
  (factor = 1) =>
  (value: number) => [value * factor]

/** A path as points with the handles of their curves. */
function curve(path: string) {
  const points: number[][] = []
  const arriving: number[][] = []
  const leaving: number[][] = []
  const add = (x: number, y: number, from: number[] = [0, 0]) => {
    points.push([x, y])
    arriving.push(from)
    leaving.push([0, 0])
  }
  svgpath(path)
    .abs()
    .unarc()
    .iterate(([command, ...n], _index, x, y) => {
      const [a = 0, b = 0, c = 0, d = 0, e = 0, f = 0] = n as number[]
      if (command === 'H') add(a, y)
      else if (command === 'V') add(x, a)
      else if (command === 'Q') {
        leaving[leaving.length - 1] = [((a - x) * 2) / 3, ((b - y) * 2) / 3]
        add(c, d, [((a - c) * 2) / 3, ((b - d) * 2) / 3])
      } else if (command === 'C') {
        leaving[leaving.length - 1] = [a - x, b - y]
        add(e, f, [c - e, d - f])
      } else if (command !== 'Z') add(a, b)
    })
  return { v: points, i: arriving, o: leaving, c: /z\s*$/i.test(path) }
}

const rgb = (colour: string) => [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16) / 255)

const lineShapes = ({ line, colour, width, from = 0, to = 1 }: Line) => [
  {
    ty: 'gr',
    it: [
      { ty: 'sh', ks: { a: 0, k: curve(line) } },
      { ty: 'tm', s: property(from, one(100)), e: property(to, one(100)), o: { a: 0, k: 0 }, m: 1 },
      { ty: 'st', c: { a: 0, k: rgb(colour) }, o: { a: 0, k: 100 }, w: { a: 0, k: width }, lc: 2, lj: 2 },
      {
        ty: 'tr',
        p: { a: 0, k: [0, 0] },
        a: { a: 0, k: [0, 0] },
        s: { a: 0, k: [100, 100] },
        r: { a: 0, k: 0 },
        o: { a: 0, k: 100 },
      },
    ],
  },
]

interface Film {
  width: number
  height: number
  frames: number
  /** Frames a second. */
  rate?: number
  /** From the lowest to the highest. */
  layers: Layer[]
}

/** A Lottie file. Drawings move as a whole; lines can draw themselves. */
export function lottie({ width, height, frames, rate = 60, layers }: Film) {
  const drawings = layers.flatMap((layer) => ('drawing' in layer ? [layer.drawing] : []))
  const places = layers.map((layer, index) => {
    const { around = [width / 2, height / 2], move = [0, 0], turn = 0, scale = 1, opacity = 1 } = layer
    return {
      ddd: 0,
      ind: index + 1,
      ...('drawing' in layer
        ? { ty: 2, refId: `drawing${drawings.indexOf(layer.drawing)}` }
        : { ty: 4, shapes: lineShapes(layer) }),
      sr: 1,
      ks: {
        a: { a: 0, k: [...around, 0] },
        p: property(move, ([x, y]) => [around[0] + x, around[1] + y, 0]),
        r: property(turn, one()),
        s: property(scale, (value) => [value * 100, value * 100, 100]),
        o: property(opacity, one(100)),
      },
      ao: 0,
      ip: 0,
      op: frames,
      st: 0,
      bm: 0,
    }
  })
  return JSON.stringify(
    {
      v: '5.13.0',
      fr: rate,
      ip: 0,
      op: frames,
      w: width,
      h: height,
      ddd: 0,
      assets: [...new Set(drawings)].map((drawing) => ({
        id: `drawing${drawings.indexOf(drawing)}`,
        w: width,
        h: height,
        u: '',
        p: `data:image/svg+xml;base64,${Buffer.from(svg(width, height, drawing)).toString('base64')}`,
        e: 1,
      })),
      layers: places.reverse(),
    },
    (_, value) => (typeof value === 'number' ? Math.round(value * 1000) / 1000 : value),
  )
}
