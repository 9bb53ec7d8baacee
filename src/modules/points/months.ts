/** The last second of this month, or of one that comes so many months later, in local time. */
export function endOfMonth(later = 0, now = new Date()) {
  // Day 0 is the last one of the month before.
  return new Date(now.getFullYear(), now.getMonth() + later + 1, 0, 23, 59, 59)
}

export const startOfMonth = (later = 0, now = new Date()) => new Date(now.getFullYear(), now.getMonth() + later, 1)
