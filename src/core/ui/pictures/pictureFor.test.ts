import { expect, test } from 'vitest'
import { pictureFor } from './pictureFor'

test.each([
  ['one drawn for the language', 'en', 'walkthrough/step_1_en'],
  ['the usual one, where there is none', 'de', 'walkthrough/step_1'],
])('a picture with words: %s', (_, language, found) => {
  expect(pictureFor('walkthrough/step_1', language, { 'walkthrough/step_1_en': [216, 216] })).toBe(found)
})
