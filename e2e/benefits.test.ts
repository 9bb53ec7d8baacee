import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, phones, rested, tap } from './phone'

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

test('what another phone has chosen isn’t taken for a choice that is refused', async () => {
  const [page, other] = [await phone.loggedIn(), await phone.loggedIn()]
  for (const one of [page, other]) {
    await one.goto('/benefits')
    await tap(one, /Kaffee zum Tanken/)
    await rested(one)
  }
  await tap(other, 'Auswählen (1)')
  await other.getByText('Du hast den Vorteil ausgewählt').waitFor()
  await tap(page, 'Auswählen (1)')
  await page.getByText('So viele kannst du davon nicht auswählen').waitFor()
})

test('when the browser sends a choice again by itself, the member reads how many he has', async () => {
  const page = await phone.loggedIn()
  await page.goto('/benefits')
  await tap(page, /Kaffee zum Tanken/)
  // Those of the tests before leave no room.
  for (let given = 0; given < 2; given++) for (const name of ['Abwählen', 'Ja', 'Fertig']) await tap(page, name)
  await desk('repeat-next-call?of=chosen-benefits')
  await tap(page, 'Auswählen (1)')
  await page.getByText('diesen Vorteil jetzt 2-mal').waitFor()
})
