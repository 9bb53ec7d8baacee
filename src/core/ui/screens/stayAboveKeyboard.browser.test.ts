import '../theme/base.css'
import { expect, test, vi } from 'vitest'
import { stayAboveKeyboard } from './stayAboveKeyboard'

test('the app ends where the keyboard begins, and is whole again without it or when the page is enlarged', () => {
  const whole = document.documentElement.clientHeight
  const visible = Object.assign(new EventTarget(), { height: whole, scale: 1 })
  const scrollTo = vi.fn()
  stayAboveKeyboard({ visualViewport: visible, document, scrollTo } as unknown as Window)
  const heightWith = (change: Partial<typeof visible>) => {
    Object.assign(visible, change).dispatchEvent(new Event('resize'))
    return document.documentElement.getBoundingClientRect().height
  }
  expect(heightWith({ height: whole - 200 })).toBe(whole - 200)
  expect(scrollTo).toHaveBeenCalledWith(0, 0)
  expect(heightWith({ height: whole })).toBe(whole)
  expect(heightWith({ height: whole / 2, scale: 2 })).toBe(whole)
})
