import type { Stamp } from './stamp'

export interface StampCell {
  number: number
  achieved: boolean
  /** Of the collected stamp. */
  imageId: string | null
  /** What the member gets with it. */
  text: string | null
}

type Card = Pick<Stamp, 'currentValue' | 'maxValue' | 'ticks' | 'images' | 'achievedImageId'>

/** The stamps of a card with their columns; `rows` limits them to those around the member's last one. */
export function stampCells(card: Card, { rows = Number.POSITIVE_INFINITY, plain = false } = {}) {
  const total = Math.max(0, Math.trunc(card.maxValue ?? 0))
  const columns = !plain && total % 5 && total % 4 === 0 ? 4 : 5
  const collected = Math.max(0, Math.trunc(card.currentValue ?? 0))
  // A full card stays full until the next stamp.
  const achieved = total && collected ? ((collected - 1) % total) + 1 : 0

  const width = Math.min(total, columns)
  const [last, present] = [Math.ceil(total / width) || 0, Math.ceil(achieved / width) || 0]
  const first = rows < last && achieved ? Math.min(present, last - rows + 1) : 1
  const start = (first - 1) * width + 1
  const count = Math.min(total - start + 1, rows * width)
  const cells = Array.from({ length: total ? count : 0 }, (_, at): StampCell => {
    const number = start + at
    return {
      number,
      achieved: number <= achieved,
      imageId: card.images?.find(({ value }) => value === number)?.achievedImageId ?? card.achievedImageId,
      text: card.ticks?.find(({ value }) => value === number)?.text ?? null,
    }
  })
  return { columns, cells, achieved, total }
}
