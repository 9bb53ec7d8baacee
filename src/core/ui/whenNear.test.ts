import { afterEach, expect, test, vi } from 'vitest'
import { whenNear } from './whenNear'

afterEach(() => vi.unstubAllGlobals())

test('what has come near while the phone was busy comes, though it was far at first', () => {
  let tell = (_changes: { isIntersecting: boolean }[]) => {}
  const Observer = class {
    constructor(callback: typeof tell) {
      tell = callback
    }
    observe() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  const come = vi.fn()
  whenNear({} as Element, come)
  tell([{ isIntersecting: false }])
  expect(come).not.toHaveBeenCalled()
  tell([{ isIntersecting: false }, { isIntersecting: true }])
  expect(come).toHaveBeenCalledOnce()
})
