import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, phones, rested } from './phone'

const phone = phones()
const front = (page: Page) => page.locator(':not([inert]) > main')

test('a benefit is chosen once, although the answer was lost, and given back', async () => {
  const page = await phone.loggedIn()
  await page.goto('/benefits')
  await front(page).getByText('(1/3)').waitFor()
  const coffee = front(page).getByRole('button', { name: 'Kaffee zum Tanken' })
  await coffee.click()
  await front(page).getByRole('button', { name: 'Mehr', exact: true }).click()
  await rested(page)
  await desk('lose-next-answer?of=chosen-benefits')
  await front(page).getByRole('button', { name: 'Auswählen (2)' }).click()
  await page.getByText('Du hast den Vorteil ausgewählt').waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Fertig' }).click()
  await rested(page)
  await front(page).getByRole('button', { name: 'Zurück' }).click()
  await expect.poll(() => coffee.textContent()).toContain('Ausgewählt (2)')
  await front(page).getByText('(3/3)').waitFor()

  await coffee.click()
  await rested(page)
  await front(page).getByRole('button', { name: 'Abwählen' }).first().click()
  await rested(page)
  await page.getByRole('button', { name: 'Ja' }).click()
  await page.getByText('Du hast den Vorteil abgewählt').waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Fertig' }).click()
  await page.goto('/benefits')
  await front(page).getByText('(2/3)').waitFor()
})
