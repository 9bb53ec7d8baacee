import { expect, test } from 'vitest'
import { checkFilm } from './cmsFilm'

test('an animation from outside fetches nothing by itself', () => {
  const own = { p: 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==', e: 1 }
  const film = checkFilm({
    layers: [],
    assets: [{ u: 'https://evil.example/', p: 'a.png?member=1', e: 0 }, own],
    fonts: { list: [{ fPath: 'https://evil.example/font.css' }] },
  })
  expect(JSON.stringify(film)).not.toContain('evil')
  expect(film.assets?.[1]).toEqual(own)
})

test.each([
  [{}, 'unsupportedType'],
  [{ layers: [], assets: [{ p: `data:image/png;base64,${'A'.repeat(1_500_000)}` }] }, 'tooManyBytes'],
])('an animation that can harm is refused', (film, reason) => {
  expect(() => checkFilm(film)).toThrow(reason)
})
