import type { Location } from '../locations/location'

/** The numbers of a station's pumps, in order. One that names none has `count` of them. */
export function pumpsOf({ assignments }: Pick<Location, 'assignments'>, count: number, now = new Date()) {
  const numbers = (assignments ?? [])
    .filter(
      ({ code, startDate, endDate }) =>
        code === 'pumpNumber' && !(startDate && startDate > now) && !(endDate && endDate < now),
    )
    .map(({ value }) => (/^\d+$/.test(value?.trim() ?? '') ? Number(value) : 0))
    .filter((number) => number > 0)
  if (!numbers.length) return Array.from({ length: count }, (_, at) => at + 1)
  return [...new Set(numbers)].toSorted((a, b) => a - b)
}
