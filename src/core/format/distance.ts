import { t } from '../translations/texts'
import { formatDecimal, formatNumber } from './numbers'
import { units } from './units'

/** 850 → "850 m", 1500 → "1,5 km" */
export function formatDistance(metres: number, way?: 'driving' | 'straight_line') {
  const note = way ? ` (${t(`core.formatters.distance.${way}`)})` : ''
  return distance(metres) + note
}

function distance(metres: number) {
  const kilometres = metres / 1000
  if (units.imperial) return `${formatDecimal(kilometres * 0.621371)} ${t('core.formatters.distance.mile')}`
  return metres < 1000
    ? `${formatNumber(Math.floor(metres))} ${t('core.formatters.distance.meter')}`
    : `${formatDecimal(kilometres)} ${t('core.formatters.distance.kilometer')}`
}
