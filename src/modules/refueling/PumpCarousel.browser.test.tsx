import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { Field } from '../../core/ui/fields/field'
import { PumpCarousel } from './PumpCarousel'

const titles = ['refueling.at_pump.setup.step_1.pump_number', 'refueling.at_pump.setup.step_1.pump_number'] as const

function forecourt() {
  const place = document.body.appendChild(document.createElement('div'))
  place.style.cssText = 'display: flex; flex-direction: column; width: 390px; height: 400px'
  const field = new Field<number | null>(null)
  flushSync(() =>
    createRoot(place).render(<PumpCarousel field={field} pumps={[2, 3, 5, 8]} titles={titles} optional />),
  )
  const row = place.querySelector('[role=radiogroup]')!
  const [, ...pumps] = row.children as unknown as HTMLElement[]
  /** The number in the middle; null: the place before the first one; undefined: it lies between two. */
  const middle = () => {
    const { left, right, top, bottom } = row.getBoundingClientRect()
    const there = document.elementFromPoint((left + right) / 2, (top + bottom) / 2)?.closest('[role=radiogroup] > *')
    return there && (there.textContent ? Number.parseInt(there.textContent, 10) : null)
  }
  const touch = (type: string, ...touches: Touch[]) =>
    row.dispatchEvent(new TouchEvent(type, { bubbles: true, touches }))
  const finger = new Touch({ identifier: 1, target: row })
  const swipe = async (share: number, pump: number | null) => {
    touch('touchstart', finger)
    row.scrollTo({ left: (row.scrollWidth - row.clientWidth) * share })
    await expect.poll(() => [middle(), field.value]).toEqual([pump, pump])
    touch('touchend')
  }
  const rested = () => new Promise((resolve) => row.addEventListener('scrollend', resolve, { once: true }))
  return { place, field, pumps, middle, swipe, rested }
}

test('the pump in the middle is chosen, swiped there or tapped, also on a phone that turns, and none before the first', async () => {
  const { place, field, pumps, middle, swipe, rested } = forecourt()
  await swipe(0.5, 3)
  const turned = rested()
  place.style.width = '300px'
  await turned
  expect([middle(), field.value]).toEqual([3, 3])

  const seen: unknown[] = []
  const seeing = field.changes.subscribe((pump) => seen.push(pump))
  pumps[3]!.click()
  await expect.poll(middle).toBe(8)
  expect(seen).toEqual([3, 8])
  seeing.unsubscribe()
  // Before the row has come to rest.
  await swipe(0, null)
})

test('the focus passes the other pumps, and the chosen one lies in the middle again', async () => {
  const { field, pumps, middle, rested } = forecourt()
  pumps[1]!.click()
  await expect.poll(middle).toBe(3)
  const passed = rested()
  pumps[3]!.focus()
  await passed
  pumps[3]!.blur()
  await expect.poll(middle).toBe(3)
  expect(field.value).toBe(3)
})

test('whoever taps what lies below finds it where it was, though the row shows only in part', async () => {
  const { place, field, pumps, rested } = forecourt()
  const page = document.body.appendChild(document.createElement('div'))
  page.style.cssText = 'height: 200px; overflow: auto'
  page.append(place)
  const chosen = rested()
  pumps[1]!.click()
  await chosen
  pumps[1]!.focus({ preventScroll: true })
  page.scrollTop = 200
  pumps[1]!.blur()
  expect([page.scrollTop, field.value]).toEqual([200, 3])
})
