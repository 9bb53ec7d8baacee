import { expect, test } from 'vitest'
import { drawFiles } from './files.ts'

const files = drawFiles()

test('every file is drawn whole', () => {
  for (const [name, content] of files) expect(content, name).not.toMatch(/NaN|undefined|Infinity/)
})

test('what the first screen shows weighs less than 30 KB', () => {
  const shown = [
    'icons/first.svg',
    'pictures/ext/header_logo.svg',
    'pictures/ext/recognition_background.svg',
    'pictures/ext/icon_tier_drive.svg',
    'pictures/refueling/home_icon.svg',
    'pictures/ext/home_offers.svg',
  ]
  expect(shown.reduce((sum, name) => sum + files.get(name)!.length, 0)).toBeLessThan(30_000)
})
