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

/** Shows the one before it ten times. */
const scene = (at: number) => ({ id: `a${at}`, layers: Array(10).fill({ refId: `a${at - 1}` }) })

test.each([
  [{}, 'unsupportedType'],
  [{ layers: [], assets: [{ p: `data:image/png;base64,${'A'.repeat(1_500_000)}` }] }, 'tooManyBytes'],
  [{ layers: [{ refId: 'a' }], assets: [{ id: 'a', layers: [{ refId: 'a' }] }] }, 'endless'],
  [{ layers: [{ refId: 'a3' }], assets: [scene(0), scene(1), scene(2), scene(3)] }, 'endless'],
  [{ layers: [{ shapes: [{ ty: 'rp', c: { a: 0, k: 1e6 } }] }] }, 'endless'],
])('an animation that can harm is refused', (film, reason) => {
  expect(() => checkFilm(film)).toThrow(reason)
})
