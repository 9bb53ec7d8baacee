import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { Field } from '../../core/ui/fields/field'
import { PumpCarousel } from './PumpCarousel'

const titles = ['refueling.at_pump.setup.step_1.pump_number', 'refueling.at_pump.setup.step_1.pump_number'] as const

test('the pump in the middle is chosen, swiped there or tapped, also on a phone that turns, and none before the first', async () => {
  const place = document.body.appendChild(document.createElement('div'))
  place.style.cssText = 'display: flex; flex-direction: column; width: 390px; height: 400px'
  const field = new Field<number | null>(null)
  const seen: (number | null)[] = []
  field.changes.subscribe((pump) => seen.push(pump))
  flushSync(() =>
    createRoot(place).render(<PumpCarousel field={field} pumps={[2, 3, 5, 8]} titles={titles} optional />),
  )
  const row = place.querySelector('[role=radiogroup]')!
  const swipe = (share: number) => {
    row.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    row.scrollTo({ left: (row.scrollWidth - row.clientWidth) * share })
  }

  swipe(0.5)
  await expect.poll(() => field.value).toBe(3)
  const turned = new Promise((resolve) => row.addEventListener('scrollend', resolve, { once: true }))
  place.style.width = '800px'
  await turned
  place.querySelectorAll('button')[3]!.click()
  expect(field.value).toBe(8)
  await expect.poll(() => row.scrollLeft).toBeGreaterThan((row.scrollWidth - row.clientWidth) * 0.99)
  swipe(0)
  await expect.poll(() => field.value).toBeNull()
  expect(seen).toEqual([null, 3, 8, null])

  place.querySelectorAll('button')[1]!.click()
  const middle = () => Math.round((row.scrollLeft / (row.scrollWidth - row.clientWidth)) * 4)
  await expect.poll(middle).toBe(2)
  // On the way to what comes next, the focus passes the other pumps.
  const passed = new Promise((resolve) => row.addEventListener('scrollend', resolve, { once: true }))
  place.querySelectorAll('button')[3]!.focus()
  await passed
  place.querySelectorAll('button')[3]!.blur()
  await expect.poll(middle).toBe(2)
  expect(field.value).toBe(3)
})
