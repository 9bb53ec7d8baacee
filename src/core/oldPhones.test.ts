import { expect, test } from 'vitest'

test('links open on phones whose browser can’t tell one from other words', async () => {
  Reflect.deleteProperty(URL, 'canParse')
  await import('./oldPhones')
  const links = [['https://ruvo.example/points'], ['/points', 'https://ruvo.example'], ['/points'], ['Punkte']] as const
  expect(links.map(([link, base]) => URL.canParse(link, base))).toEqual([true, true, false, false])
})
