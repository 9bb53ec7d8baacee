import { expect, test } from 'vitest'
import { inTurn } from './inTurn'

test.each([1, 3])(
  'never more than %i at once, in the order of the calls, also after one that fails',
  async (atOnce) => {
    const next = inTurn(atOnce)
    const begun: number[] = []
    let running = 0
    let most = 0
    const calls = Array.from({ length: 7 }, (_, at) =>
      next(async () => {
        begun.push(at)
        most = Math.max(most, ++running)
        await new Promise((resolve) => setTimeout(resolve, 5))
        running--
        if (at === 1) throw new Error('Failed')
      }),
    )
    const ends = await Promise.allSettled(calls)
    expect(ends.map(({ status }) => status === 'fulfilled')).toEqual([true, false, true, true, true, true, true])
    expect(begun).toEqual([0, 1, 2, 3, 4, 5, 6])
    expect(most).toBe(atOnce)
  },
)
