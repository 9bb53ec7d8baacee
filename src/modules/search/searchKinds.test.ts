import { expect, test } from 'vitest'
import { listKinds } from './searchKinds'

const item = (alias: string, order: number | null, name: string | null = null) => ({ alias, order, name })
const list = (items: ReturnType<typeof item>[] | null, isMember = true) =>
  listKinds({ items } as never, isMember).map(({ heading }) => heading)

test('the editors choose what can be found, in their order and words; guests find nothing that only members have', () => {
  const chosen = [item('locations', 3), item('coupons', 2, 'Gutscheine'), item('coupons', 4), item('toString', 1)]
  expect(list(chosen)).toEqual(['Gutscheine', 'Standorte'])
  expect(list(chosen, false)).toEqual(['Standorte'])
  expect(list(null)).toContain('Coupons')
  expect(list(null, false)).not.toContain('Coupons')
})
