import { t } from '../translations/texts'
import { formatDecimal, formatNumber } from './numbers'
import { units } from './units'

const milesOf = (metres: number) => (metres / 1000) * 0.621371

/** 850 → "850 m", 1500 → "1,5 km" */
export function formatDistance(metres: number, way?: 'driving' | 'straight_line') {
  const note = way ? ` (${t(`core.formatters.distance.${way}`)})` : ''
  return distance(metres) + note
}

/** To the nearest metre, and from a thousand on to the nearest kilometre: 1500 → "2 km" */
export function formatRoundedDistance(metres: number) {
  if (units.imperial) return distance((Math.round(milesOf(metres)) / 0.621371) * 1000)
  return distance(metres < 1000 ? Math.round(metres) : Math.round(metres / 1000) * 1000)
}

function distance(metres: number) {
  if (units.imperial) return `${formatDecimal(milesOf(metres))} ${t('core.formatters.distance.mile')}`
  return metres < 1000
    ? `${formatNumber(Math.floor(metres))} ${t('core.formatters.distance.meter')}`
    : `${formatDecimal(metres / 1000)} ${t('core.formatters.distance.kilometer')}`
}
