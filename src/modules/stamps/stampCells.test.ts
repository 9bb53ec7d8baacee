import { expect, test } from 'vitest'
import { stampCells } from './stampCells'

const card = { ticks: null, images: null, achievedImageId: null }

test.each([
  // of, collected: columns, the first and the last stamp shown, how many of the card are there
  [10, 4, 5, 1, 10, 4],
  [10, 20, 5, 1, 10, 10],
  [10, 13, 5, 1, 10, 3],
  [12, 0, 4, 1, 8, 0],
  [12, 5, 4, 5, 12, 5],
  [12, 12, 4, 5, 12, 12],
  [20, 3, 5, 1, 10, 3],
  [3, 1, 5, 1, 3, 1],
])('a card of %d with %d collected', (maxValue, currentValue, columns, first, last, achieved) => {
  const shown = stampCells({ ...card, maxValue, currentValue }, { rows: 2 })
  expect([shown.columns, shown.cells[0]?.number, shown.cells.at(-1)?.number]).toEqual([columns, first, last])
  const all = stampCells({ ...card, maxValue, currentValue }).cells
  expect(all.filter((cell) => cell.achieved).length).toBe(achieved)
  expect(all.length).toBe(maxValue)
})

test('a card without a number of stamps has none', () => {
  expect(stampCells({ ...card, maxValue: null, currentValue: 3 }).cells).toEqual([])
})
