import { type Colours, drop, light, object, ring } from '../draw.ts'
import { lottie, type Step } from './lottie.ts'

// The lottery plays stretches of this film: the start, a full turn that repeats, then one of ten ways to an end.
const turning = { from: 50, frames: 56 }
/** How many degrees the wheel turns in a frame at full speed. */
const speed = 360 / turning.frames
/** The first frame of each end, and the frame after the last one. */
const ends = [106, 152, 202, 256, 314, 376, 442, 512, 586, 664, 746]
const losing = [0, 5]

const field = 36
/** Each end lies one field further on; the first needs a third of a turn to stop softly. */
const stopsAt = (end: number) => (end + 3) * field

const prizes = ['gift', 'star', 'coffee', 'trophy', 'ticket', 'tire', 'crown', 'coins']
const [x, y, r] = [171.5, 196, 158]
const at = (degrees: number, radius: number) => {
  const angle = ((degrees - 90) * Math.PI) / 180
  return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)].map((value) => value.toFixed(1)).join(' ')
}

function wheel(colours: Colours) {
  const fills = ['#0C479D', '#FAD961', '#B1D3FF', '#F37427']
  let prize = 0
  const fields = ends.slice(0, -1).map((_, end) => {
    // What stands under the pointer after a turn to the right lay that far to the left.
    const middle = -stopsAt(end)
    const lost = losing.includes(end)
    const name = lost ? 'smiley-wink' : prizes[prize++]!
    const fill = lost ? '#FFFFFF' : fills[end % fills.length]
    const sign = object(
      name,
      { ...light, line: '#002164', halo: fill === '#0C479D' ? '#FFFFFF' : 'none' },
      {
        x: x - 22,
        y: y - 134,
        size: 44,
        tone: lost ? light.tone : fill === '#F37427' ? light.sun : light.accent,
      },
    )
    return `<path d="M${x} ${y}L${at(middle - field / 2, r)}A${r} ${r} 0 0 1 ${at(middle + field / 2, r)}Z" fill="${fill}"/><g transform="rotate(${middle} ${x} ${y})">${sign}</g>`
  })
  return `${fields.join('')}<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${colours.halo === 'none' ? colours.line : colours.halo}" stroke-width="8"/><circle cx="${x}" cy="${y}" r="34" fill="#FFFFFF" stroke="#002164" stroke-width="5"/>${ring(x, y, 18, light.accent)}`
}

export function spinningWheel(colours: Colours) {
  const turn: Step<number>[] = [
    { at: 0, value: -180, arrive: (speed * turning.from) / 180 },
    { at: turning.from, value: 0, leave: 1, arrive: 1 },
  ]
  for (const [end, first] of ends.slice(0, -1).entries()) {
    const last = ends[end + 1]! - 1
    // The first end goes on where the full turn stops.
    turn.push(
      { at: first, value: end === 0 ? 360 : 0, leave: (speed * (last - first)) / stopsAt(end) },
      { at: last, value: (end === 0 ? 360 : 0) + stopsAt(end), hold: true },
    )
  }
  return lottie({
    width: 343,
    height: 380,
    frames: 746,
    rate: 40,
    layers: [
      { drawing: wheel(colours), around: [x, y], turn },
      {
        drawing: `<g stroke="#FFFFFF" stroke-width="4">${drop(x, 30, 20, light.accent, 135)}</g><circle cx="${x}" cy="30" r="7" fill="#FFFFFF"/>`,
      },
    ],
  })
}
