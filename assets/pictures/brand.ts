import { drop, light, ring } from '../draw.ts'
import { brandMark } from '../icons.ts'
import { logo, shortLogo } from '../lettering.ts'
import type { Drawing } from './onStage.ts'

export const logoPicture: Drawing = ({ floor, accent }) => logo(floor, accent)
export const headerLogo: Drawing = ({ floor, accent }) =>
  `<g transform="translate(0 3) scale(.85)">${shortLogo(floor, accent)}</g>`
export const splashLogo: Drawing = ({ floor, accent }) =>
  `${ring(78, 30, 28, accent)}<g transform="translate(0 62) scale(1.3)">${logo(floor, accent)}</g>`
/** The mark alone, as on a loyalty card. */
export const mark: Drawing = (_, width, height) =>
  `<rect width="${width}" height="${height}" rx="${width * 0.2}" fill="${light.line}"/>${ring(width / 2, height / 2, width * 0.3, light.accent)}`

/** A way to pay, on a card of white in both themes. */
export const wayToPay =
  (name: string, inset = 7): Drawing =>
  (_, width, height) =>
    `<rect x=".5" y=".5" width="${width - 1}" height="${height - 1}" rx="4.5" fill="#FFFFFF" stroke="#D5DDE9"/>${brandMark(name, inset, inset * 0.8, width - 2 * inset, height - inset * 1.6)}`
export const signIn =
  (name: string): Drawing =>
  (_, width, height) =>
    brandMark(name, 1, 1, width - 2, height - 2)

export const placeholder: Drawing = (colours, width, height) =>
  `<path d="M0 0h${width}v${height}H0Z" fill="${colours.stage}"/>${ring(width / 2, height / 2, width * 0.21, colours.hill)}`

export const grip: Drawing = (colours, width, height) =>
  `<rect width="${width}" height="${height}" rx="${height / 2}" fill="${colours === light ? '#C5CEDC' : '#587ABC'}"/>`

export const closeButton: Drawing = (colours) =>
  `<circle cx="16" cy="16" r="16" fill="${colours === light ? '#E9EEF6' : '#1F5DB8'}"/><path d="M11 11l10 10M21 11l-10 10" stroke="${colours.floor}" stroke-width="2.6" stroke-linecap="round"/>`

/** Around what the camera is to read. */
export const viewfinder: Drawing = (_, width, height) => {
  const corner = `<path d="M3 44V19A16 16 0 0 1 19 3H44"/>`
  const turned = [
    '',
    `translate(${width}) scale(-1 1)`,
    `translate(0 ${height}) scale(1 -1)`,
    `translate(${width} ${height}) scale(-1)`,
  ]
  return `<g fill="none" stroke="#FFFFFF" stroke-width="6" stroke-linecap="round">${turned
    .map((transform) => (transform ? `<g transform="${transform}">${corner}</g>` : corner))
    .join('')}</g>${drop(width / 2, height / 2, 4, light.accent)}`
}
