import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { restAfterTap } from './restAfterTap'

let stop: () => void
const taps: string[] = []
const find = (id: string) => document.getElementById(id)!

beforeEach(() => {
  vi.useFakeTimers()
  taps.length = 0
  document.body.innerHTML = `
    <div id="under" style="width: 200px">
      <button id="pay">Pay</button>
      <div data-quick><button id="one">1</button></div>
    </div>`
  for (const id of ['under', 'pay', 'one'])
    find(id).onclick = (event) => {
      taps.push(id)
      event.stopPropagation()
    }
  stop = restAfterTap(document)
})
afterEach(() => {
  vi.runAllTimers()
  stop()
  vi.useRealTimers()
})

const tap = (id: string, at = id) => {
  const { x, y } = find(at).getBoundingClientRect()
  const place = { detail: 1, clientX: x + 2, clientY: y + 2 }
  find(id).dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ...place }))
}

test('a double tap acts once, neither on the button again nor on what lies behind it', () => {
  tap('pay')
  tap('pay')
  tap('under', 'pay')
  expect(taps).toEqual(['pay'])
  vi.advanceTimersByTime(500)
  tap('pay')
  expect(taps).toEqual(['pay', 'pay'])
})

test('Enter pressed twice acts once, and other buttons answer meanwhile', () => {
  find('pay').click()
  find('pay').click()
  tap('one')
  tap('one')
  expect(taps).toEqual(['pay', 'one', 'one'])
})

test('while an action runs, the keyboard reaches no other button of its page either', () => {
  find('under').dataset.acting = ''
  find('pay').click()
  expect(taps).toEqual([])
})

test('a tap that closes a sheet does nothing to the page under it', async () => {
  find('pay').onclick = () => find('pay').remove()
  tap('pay')
  await Promise.resolve()
  tap('one')
  expect(taps).toEqual(['under'])
  vi.advanceTimersByTime(300)
  tap('one')
  expect(taps).toEqual(['under', 'one'])
})
