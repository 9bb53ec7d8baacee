import { expect, test } from 'vitest'
import { splitNumberedPoints } from './numberedPoints'

test.each([
  ['1. Gültig an allen Stationen.\n2. Einmal je Mitglied.', ['Gültig an allen Stationen.', 'Einmal je Mitglied.']],
  ['Bedingungen: 1.Nur heute 2. Nur hier 3.', ['Nur heute', 'Nur hier']],
  ['Solange der Vorrat reicht', ['Solange der Vorrat reicht']],
  ['1.', []],
  ['', []],
  [null, []],
])('the points of %j', (text, points) => {
  expect(splitNumberedPoints(text)).toEqual(points)
})
