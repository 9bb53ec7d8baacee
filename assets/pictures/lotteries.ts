import { type Colours, drop, light, object, onBlue, ring } from '../draw.ts'
import type { Drawing } from './onStage.ts'

const paper = ['#F37427', '#FAD961', '#B1D3FF', '#FFFFFF', '#7CCB98']
/** Scraps of paper in the air, the same at each making. */
const confetti = (width: number, height: number, count: number) =>
  Array.from({ length: count }, (_, index) => {
    const [x, y] = [(index * 0.618034) % 1, (index * 0.754877 + 0.1) % 1]
    const away = Math.hypot(x - 0.5, y - 0.5)
    return away < 0.36
      ? ''
      : drop(
          Math.round(x * width),
          Math.round(y * height),
          4 + (index % 3) * 1.5,
          paper[index % paper.length]!,
          index * 47,
        )
  }).join('')

/** What lies under the scratched card when it has won. */
export const won =
  (prize: string, tone: keyof Colours): Drawing =>
  (_, width, height) =>
    `<path d="M0 0h${width}v${height}H0Z" fill="#0C479D"/>${drop(width / 2, height / 2, 112, '#1F5DB8')}${confetti(width, height, 60)}${object(
      prize,
      onBlue,
      { x: width / 2 - 88, y: height / 2 - 88, size: 176, tone: light[tone], weight: '-thin' },
    )}`

/** And when not: a friendly word for the next time. */
export const lost =
  (consolation: string): Drawing =>
  (colours, width, height) =>
    `<path d="M0 0h${width}v${height}H0Z" fill="${colours === light ? '#EDF4FF' : colours.road}"/>${drop(width / 2, height / 2, 112, colours.stage)}${object(
      consolation,
      colours,
      { x: width / 2 - 80, y: height / 2 - 80, size: 160, weight: '-thin' },
    )}`

/** The layer to scratch away. */
export const scratchLayer: Drawing = (_, width, height) => {
  const rings = Array.from({ length: 49 }, (_, index) => {
    const [row, column] = [Math.floor(index / 7), index % 7]
    return ring(column * 50 + (row % 2 ? 22 : -3), row * 50 - 3, 13, '#C3D3EA')
  })
  return `<linearGradient id="shine" x2="1" y2="1"><stop stop-color="#DFE8F5"/><stop offset=".45" stop-color="#F4F8FD"/><stop offset=".55" stop-color="#F4F8FD"/><stop offset="1" stop-color="#C9D7EB"/></linearGradient><path d="M0 0h${width}v${height}H0Z" fill="url(#shine)"/>${rings.join('')}${object(
    'hand-pointing',
    { ...light, halo: '#FFFFFF' },
    { x: width / 2 - 56, y: height / 2 - 56, size: 112, turned: -20, tone: light.sun },
  )}`
}
