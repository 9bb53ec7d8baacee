import { light, onBlue } from '../draw.ts'
import { icon } from '../icons.ts'
import { lettering } from '../lettering.ts'
import type { Drawing } from './onStage.ts'

const glyph = (name: string, x: number, y: number, size: number, colour: string) =>
  `<g transform="translate(${x} ${y}) scale(${size / 256})" color="${colour}">${icon(name)}</g>`

const ink = { open: light.line, closed: '#5B6780' }
const marker = (x: number, y: number, height: number, state: keyof typeof ink) => {
  const [r, tip] = [17.5, y + height - 1.5]
  const [middle, side] = [y + r + 2, r * 0.98]
  return `<path d="M${x} ${tip}C${x - 3} ${tip - 9} ${x - side} ${middle + 19} ${x - r} ${middle}a${r} ${r} 0 0 1 ${2 * r} 0C${x + side} ${middle + 19} ${x + 3} ${tip - 9} ${x} ${tip}Z" fill="${ink[state]}" stroke="#FFFFFF" stroke-width="2.5" stroke-linejoin="round"/>${glyph(
    state === 'open' ? 'gas-pump-fill' : 'x-bold',
    x - 11,
    middle - 11,
    22,
    '#FFFFFF',
  )}`
}

export const pin =
  (state: keyof typeof ink): Drawing =>
  (_, width, height) =>
    marker(width / 2, 0, height, state)

const paying = (x: number, y: number, r: number, available: boolean) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${available ? light.accent : '#5B6780'}" stroke="#FFFFFF" stroke-width="2.5"/>${glyph(
    available ? 'device-mobile-fill' : 'device-mobile-slash',
    x - r * 0.62,
    y - r * 0.62,
    r * 1.24,
    available ? onBlue.line : '#FFFFFF',
  )}`
export const mobilePayment =
  (available: boolean): Drawing =>
  (_, width, height) =>
    paying(width / 2, height / 2, width / 2 - 2, available)
export const pinWithPayment =
  (available: boolean): Drawing =>
  (_, width, height) =>
    marker(width / 2, height - 60, 60, 'open') + paying(width / 2, 19, 17, available)

/** Several stations in one place. */
export const cluster =
  (count: string): Drawing =>
  () =>
    `<circle cx="22" cy="22" r="20" fill="${light.line}" stroke="#FFFFFF" stroke-width="3"/>${lettering(count, {
      x: 22,
      y: count.length > 2 ? 27 : 28,
      size: count.length > 3 ? 12.5 : count.length > 2 ? 14.5 : 17,
      weight: 700,
      fill: '#FFFFFF',
      centred: true,
    })}`

/** Where the member is. */
export const here: Drawing = () =>
  '<circle cx="16" cy="16" r="15" fill="#007DDE" opacity=".2"/><circle cx="16" cy="16" r="8.5" fill="#007DDE" stroke="#FFFFFF" stroke-width="3"/>'
