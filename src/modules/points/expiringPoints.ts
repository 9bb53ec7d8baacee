import { compareNames } from '../../core/database/byName'
import type { PointsExpirationForecast, VyrCustomerPointsBalanceDatabaseModel } from './balance'
import { endOfMonth, startOfMonth } from './months'

type Kind = Pick<VyrCustomerPointsBalanceDatabaseModel, 'pointType' | 'mainBalance'>
type Forecast = Pick<
  PointsExpirationForecast,
  'pointType' | 'pointTypeName' | 'mainBalance' | 'expirationDate' | 'points'
>

export interface ExpiringPointsEntry {
  points: number
  typeName: string | null
  date: Date
}

/** What of one kind of points expires this month and next month: at most a line for each. */
export function expiringPoints({ pointType, mainBalance }: Kind, forecast: readonly Forecast[], now = new Date()) {
  if (!pointType) return []
  const mine = forecast.filter((one) => one.pointType === pointType && one.mainBalance === (mainBalance ?? false))
  return [0, 1].flatMap((month): ExpiringPointsEntry[] => {
    const [from, next] = [startOfMonth(month, now), startOfMonth(month + 1, now)]
    const due = mine.filter(({ expirationDate: date }) => date && date >= from && date < next)
    if (!due.length) return []
    const points = due.reduce((sum, one) => sum + (one.points ?? 0), 0)
    return [{ points, typeName: due[0]!.pointTypeName, date: endOfMonth(month, now) }]
  })
}

/** The main kinds first, then by name. */
export const sortBalances = <B extends { mainBalance: boolean | null; pointTypeName: string | null }>(
  balances: readonly B[],
) =>
  balances.toSorted(
    (a, b) =>
      Number(b.mainBalance ?? false) - Number(a.mainBalance ?? false) || compareNames(a.pointTypeName, b.pointTypeName),
  )
