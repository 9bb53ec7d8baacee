import { beforeEach, expect, test, vi } from 'vitest'
import { showQuestion } from '../../core/dialogs/dialogs'
import type { PricePart } from '../../core/format/price'
import { agree } from './agree'

vi.mock('../../core/dialogs/dialogs', () => ({ showQuestion: vi.fn(async () => false) }))
beforeEach(() => vi.clearAllMocks())

const seen = [{ points: 100 }, { money: 4.95 }]
test.each<[string, readonly PricePart[], boolean]>([
  ['the same', seen, false],
  ['less', [{ points: 50 }], false],
  ['more points', [{ points: 101 }, { money: 4.95 }], true],
  ['a cent more', [{ points: 100 }, { money: 4.96 }], true],
  ['points of another kind', [...seen, { points: 1, pointType: 'STATUS' }], true],
])('whoever has agreed to a price is asked again only when it costs more: %s', async (_, now, isAsked) => {
  expect(await agree(seen, async () => now)).toBe(isAsked ? null : now)
  expect(showQuestion).toHaveBeenCalledTimes(Number(isAsked))
})
