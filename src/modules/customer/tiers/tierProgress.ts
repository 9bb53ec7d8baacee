import { numberFormat } from '../../../core/format/numbers'
import type { VyrProgressTrackerDatabaseModel } from '../../../core/reference/progressTrackers'

/** How far the member has come towards a tracker's goal. */
export function tierProgress({
  currentValue,
  maxValue,
}: Pick<VyrProgressTrackerDatabaseModel, 'currentValue' | 'maxValue'>) {
  const [value, goal] = [currentValue ?? 0, maxValue ?? 0]
  return {
    goal: Math.trunc(goal),
    reached: goal >= 1 && value >= goal,
    // Half a litre short is not there yet.
    remaining: Math.max(0, Math.ceil(goal - value)),
    ratio: goal > 0 ? Math.min(1, Math.max(0, value / goal)) : 0,
  }
}

export const formatProgress = (value: number | null) => (value === null ? '' : numberFormat(0, 2).format(value))
