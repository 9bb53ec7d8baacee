import { cloud, drop, dropPath, light, object, onBlue } from '../draw.ts'
import { logo } from '../lettering.ts'
import type { Drawing } from './onStage.ts'

/** Behind the member's litres and points. */
export const memberGround: Drawing = (colours, width, height) => {
  const [from, to, shade] = colours === light ? ['#0C479D', '#003399', '#1B57B0'] : ['#0C479D', '#08327A', '#1F5DB8']
  return `<linearGradient id="ground" x2=".17" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path d="M0 0h${width}v${height}H0Z" fill="url(#ground)"/><path d="${dropPath(width * 0.77, height * 0.5, 190)}" fill="${shade}" opacity=".55"/>`
}

/** A wide card of the brand's blue with what the offers are about. */
export const offers: Drawing = () =>
  `<path d="M0 0h328v180H0Z" fill="#0C479D"/>${drop(226, 96, 108, '#1B57B0')}<circle cx="268" cy="42" r="16" fill="${light.sun}"/><path d="M0 150Q90 122 180 146T328 138V180H0Z" fill="#003399"/>${object('gas-pump', onBlue, { x: 34, y: 34, size: 122 })}${object('gift', onBlue, { x: 142, y: 44, size: 112, tone: light.accent })}${object('coins', onBlue, { x: 226, y: 82, size: 74, tone: light.sun })}`

/** A lottery without a picture of its own. */
export const lotteryGround: Drawing = (_, width, height) =>
  `<path d="M0 0h${width}v${height}H0Z" fill="#0C479D"/>${drop(width / 2, height / 2, 138, '#1B57B0')}${object('trophy', onBlue, { x: 88, y: 82, size: 200, tone: light.sun, weight: '-thin' })}${object('confetti', onBlue, { x: 232, y: 210, size: 80, tone: light.accent })}`

/** The road to the station, behind the start. */
export const start: Drawing = () => {
  const tree = '#8FD3A8'
  return `<path d="M0 0h375v812H0Z" fill="#0C479D"/><g transform="translate(-8 -16)">${drop(250, 330, 300, '#1B57B0')}${drop(286, 430, 190, '#2A68C4')}<circle cx="282" cy="556" r="58" fill="${light.sun}"/>${cloud(36, 430, 1.5, '#5B93E0')}${cloud(286, 396, 1.1, '#5B93E0')}<path d="M0 590Q90 528 200 578T390 560V844H0Z" fill="#8DB9F5"/><path d="M0 628Q120 580 230 622T390 600V844H0Z" fill="#5B93E0"/><path d="M20 844C96 776 246 762 232 706C222 668 158 660 150 607L160 607C190 650 300 654 314 706C328 760 346 800 352 844Z" fill="#003399"/><path d="M160 624Q176 652 214 668" stroke="#FFFFFF" stroke-width="3" fill="none" stroke-dasharray="8 9" stroke-linecap="round"/><path d="M232 676Q274 696 274 718Q268 762 186 844" stroke="#FFFFFF" stroke-width="6" fill="none" stroke-dasharray="20 22" stroke-linecap="round"/>${object('gas-pump', onBlue, { x: 14, y: 528, size: 124, weight: '-light' })}${object('tree', onBlue, { x: 314, y: 560, size: 64, weight: '-light', tone: tree })}${object('tree', onBlue, { x: 278, y: 586, size: 48, weight: '', tone: tree })}${object('car', onBlue, { x: 214, y: 726, size: 106, weight: '-light', tone: light.accent })}</g><g transform="translate(73 134) scale(1.91)">${logo('#FFFFFF', light.accent)}</g>`
}
