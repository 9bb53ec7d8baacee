import { afterEach, test } from 'vitest'
import { desk, phones } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

test('a member sees without a network what a card of stamps still needs and what it gives', async () => {
  const page = await phone.loggedIn()
  const stamps = page.locator('[data-key=stamps]')
  const coffee = stamps.getByRole('button', { name: 'Noch 3 bis zum Gratiskaffee' })
  await stamps.scrollIntoViewIfNeeded()
  await coffee.waitFor()

  await desk('network/none')
  await page.reload()
  await stamps.scrollIntoViewIfNeeded()
  await coffee.click()
  await page.getByText('Für jeden Kaffee ein Stempel').waitFor()
  await page.getByRole('img', { name: '7 / 10, 5: Keks, 10: Gratis' }).last().waitFor()
})
