import { expect, test } from 'vitest'
import { parseAttributeDate, parseAttributeDateTime } from './attributeField'

test.each([
  [parseAttributeDate, '2024-05-07', new Date(2024, 4, 7)],
  [parseAttributeDate, '2024-05-07T08:05:00Z', new Date(2024, 4, 7)],
  [parseAttributeDate, '2024-02-30', new Date(2024, 2, 1)],
  [parseAttributeDate, '07.05.2024', null],
  [parseAttributeDate, '', null],
  [parseAttributeDateTime, '2024-05-07 08:05:00', new Date(2024, 4, 7, 8, 5)],
  [parseAttributeDateTime, '2024-05-07', null],
])('%o reads "%s"', (parse, text, date) => expect(parse(text)).toEqual(date))
