import { expect, test } from 'vitest'
import { attachmentIdFromUrl, cmsImageAlias, scaledImageName } from './cmsImageAlias'

test.each([
  [0.75, 'a'],
  [1, 'a'],
  [1.2, 'a_1.5x'],
  [1.5, 'a_1.5x'],
  [2.5, 'a_2.0x'],
  [2.625, 'a_3.0x'],
  [3, 'a_3.0x'],
  [5, 'a_4.0x'],
])('on a screen of density %f the picture is %s', (density, name) => {
  expect(scaledImageName('a', density)).toBe(name)
})

test('the dark theme has pictures of its own only where the editors keep some', () => {
  const names = (['walkthrough/step_1', 'core/placeholder_small'] as const).map((name) =>
    cmsImageAlias(name, { dark: true }),
  )
  expect(names).toEqual(['walkthrough_step_1', 'core_placeholder_small_dark'])
})

test.each([
  ['https://cms.example/api/attachments/download/winter?project=mobile', 'winter'],
  [' winter ', 'winter'],
  ['https://cms.example/attachments/download/ ?a=1', ''],
  [null, ''],
])('the picture at %j is the file "%s"', (address, file) => {
  expect(attachmentIdFromUrl(address)).toBe(file)
})
