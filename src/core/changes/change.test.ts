import { of } from 'rxjs'
import { expect, test } from 'vitest'
import { BadResponseException, UnknownNetworkException } from '../errors'
import { change } from './change'

class Coupon {
  active = false
}

const refusal = new BadResponseException('', { details: { status: 400 } })

test.each([
  ['accepted', null, 'done', ['stale', 'reread {"active":true}']],
  ['refused', refusal, 'failed', ['stale']],
  ['lost, though carried out', new UnknownNetworkException(''), 'done', ['stale', 'reread'], true],
  ['lost on the way there', new UnknownNetworkException(''), 'failed', ['stale', 'reread', 'stale']],
  ['refused, as the one before was carried out late', refusal, 'done', ['stale', 'reread'], true],
])('a change that is %s', async (_, error, outcome, looks, carriedOut = false) => {
  const coupon = new Coupon()
  const seen: string[] = []
  const made = change({
    model: Coupon as never,
    resource: {
      watch: () => of(coupon),
      reread: async (_: number, known?: Partial<Coupon>) => {
        seen.push(`reread${known ? ` ${JSON.stringify(known)}` : ''}`)
      },
    },
    key: 1,
    async send() {
      coupon.active = carriedOut
      if (error) throw error
    },
    known: { active: true },
    isDone: ({ active }) => active,
    markStale: async () => seen.push('stale'),
  })
  expect([
    await made.then(
      () => 'done',
      (thrown) => thrown === error && 'failed',
    ),
    seen,
  ]).toEqual([outcome, looks])
})
