import { expect, test } from 'vitest'
import { linkify } from './linkify'

test.each([
  ['Schreib an info@shop.online.', ['Schreib an ', 'mailto:info@shop.online', '.']],
  ['https://x.de/order/123456789', ['https://x.de/order/123456789']],
  ['https://x.de/?an=a@b.de, 0251-1234567', ['https://x.de/?an=a@b.de', ', ', 'tel:0251-1234567']],
  ['a@b.de a@b.de', ['mailto:a@b.de', ' ', 'mailto:a@b.de']],
  ['Code 12345678', ['Code 12345678']],
  ['', []],
])('%s', (text, pieces) => {
  expect(linkify(text).map((piece) => piece.href ?? piece.text)).toEqual(pieces)
  expect(
    linkify(text)
      .map((piece) => piece.text)
      .join(''),
  ).toBe(text)
})
