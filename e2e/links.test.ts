import { test } from 'vitest'
import { address, logIn, phones, rested } from './phone'

const phone = phones()

test('a guest who follows a link logs in first, then has what he came for, and goes back from there to the app', async () => {
  const page = await phone()
  await page.goto(`${address}coupons-and-vouchers/1002341`)
  // A new phone first asks whether the app may be measured.
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  const top = page.locator(':not([inert]) > main')
  await top.getByText('logge dich ein').waitFor()
  await page.goBack()
  await logIn(page)
  await top.getByText('Profiltiefe').waitFor()
  await page.goBack()
  await top.getByRole('heading', { name: 'Hallo Erika' }).waitFor()
})
