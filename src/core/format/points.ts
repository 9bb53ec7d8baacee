import { t } from '../translations/texts'
import { formatWhole } from './numbers'
import { type Signs, signed } from './signs'
import { units } from './units'

interface PointsFormat extends Signs {
  /** The code of another kind of points, or its name. */
  type?: string | null
  typeName?: string | null
  plusSign?: boolean
}

/** 1284 → "1.284 Punkte" */
export const formatPoints = (points: number | null | undefined, format?: PointsFormat) =>
  `${formatPointsNumber(points, format)} ${pointsUnit(format)}`

/** 1284 → "1.284" */
export function formatPointsNumber(points: number | null | undefined, { plusSign, ...signs }: PointsFormat = {}) {
  const value = signed(points, signs)
  return `${plusSign && value > 0 ? '+' : ''}${formatWhole(value)}`
}

export const pointsUnit = ({ type, typeName }: PointsFormat = {}) =>
  typeName || units.pointTypes.find(({ code }) => code === type)?.value || t('core.formatters.points_unit')
