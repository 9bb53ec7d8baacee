import { expect, test } from 'vitest'
import { importKey, seal, unseal } from './sealed'

test('the same words are never sealed the same way twice', async () => {
  const key = await importKey('secret')
  const words = new TextEncoder().encode('Erika')
  const [one, other] = [await seal(key, words), await seal(key, words)]
  expect(new Uint8Array(one.data)).not.toEqual(new Uint8Array(other.data))
  expect(await unseal(key, one)).toEqual(words)
})
