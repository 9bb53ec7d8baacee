import { t } from '../translations/texts'
import { signed } from './money'
import { numberFormat } from './numbers'

interface PointsFormat {
  /** The name of another kind of points. An empty one gives the number alone. */
  unit?: string
  absolute?: boolean
  negate?: boolean
  plusSign?: boolean
  separator?: string
  multiplier?: number
}

/** 1284 → "1.284 Punkte" */
export function formatPoints(points: number | null | undefined, format: PointsFormat = {}) {
  const { unit = t('core.formatters.points_unit'), plusSign = false, separator = ' ' } = format
  const value = signed(points, format)
  const number = `${plusSign && value > 0 ? '+' : ''}${numberFormat(0, 0).format(value)}`
  return unit ? `${number}${separator}${unit}` : number
}
