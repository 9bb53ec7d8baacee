import { test } from 'vitest'
import { phones } from './phone'

const phone = phones()

test('a push message shows in the open app, and its button opens what it is about', async () => {
  const page = await phone.loggedIn()
  await page.getByText('Hallo Erika').waitFor()
  // Beside the app, the desk does what the phone and the push service would do.
  const desk = await page.context().newPage()
  await desk.setViewportSize({ width: 900, height: 900 })
  await desk.route('/', (frame) => frame.abort())
  await desk.goto('/desk')
  await desk.getByLabel('What it is about').selectOption('COUPON_TYPES')
  await desk.getByRole('button', { name: 'Arrives in the open app' }).click()
  await desk.getByRole('button', { name: 'Ansehen' }).click()
  await page.getByRole('heading', { name: 'Coupons', exact: true }).waitFor()
})
