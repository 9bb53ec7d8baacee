import { NEVER } from 'rxjs'
import { expect, test } from 'vitest'
import { DeviceScreenService } from './deviceScreen'

test('a screen that shows a code stays bright when the one before it closes late', async () => {
  let brightness = 0.4
  // Each change takes the phone less time than the one before.
  let time = 30
  const screen = new DeviceScreenService({
    lifecycle: NEVER,
    brightness: async () => brightness,
    setBrightness: async (value) => {
      time -= 10
      await new Promise((resolve) => setTimeout(resolve, time))
      brightness = value ?? 0.4
    },
  })
  const closeCard = screen.showCode()
  const closeCoupon = screen.showCode()
  closeCard()
  await screen.setFullBrightness()
  expect(brightness).toBe(1)
  closeCoupon()
  const closeNext = screen.showCode()
  await screen.setFullBrightness()
  expect(brightness).toBe(1)
  closeNext()
})
