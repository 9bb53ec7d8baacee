import { expect, test } from 'vitest'
import { splitNumberedPoints } from './numberedPoints'

test.each([
  ['1. Gültig an allen Stationen.\n2. Einmal je Mitglied.', '', ['Gültig an allen Stationen.', 'Einmal je Mitglied.']],
  ['Bedingungen: 1.Nur heute 2. Nur hier 3.', 'Bedingungen:', ['Nur heute', 'Nur hier']],
  ['1. Bis 31.12.2024, ab 2.50 € 2. Ab dem 24. Mai', '', ['Bis 31.12.2024, ab 2.50 €', 'Ab dem 24. Mai']],
  ['Gültig bis 31.12.2024.', '', ['Gültig bis 31.12.2024.']],
  ['1.', '', []],
  ['', '', []],
  [null, '', []],
])('the points of %j', (text, intro, points) => {
  expect(splitNumberedPoints(text)).toEqual({ intro, points })
})
