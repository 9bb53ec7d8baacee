import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, phones, rested, swipeLeft } from './phone'

const phone = phones()
const front = (page: Page) => page.locator(':not([inert]) > main')

test('an offer that was accepted stays so: in the list, in its details, after a lost answer and a restart', async () => {
  const page = await phone.loggedIn()
  await page.goto('/offers')
  const breakfast = front(page).getByRole('listitem').filter({ hasText: 'aufs Frühstück' })
  await breakfast.getByRole('button', { name: 'Aktivieren' }).click()
  await breakfast.getByText('Aktiv', { exact: true }).waitFor()

  const vegetables = front(page).getByRole('button', { name: 'Gemüsekiste' })
  await vegetables.click()
  await rested(page)
  await desk('lose-next-answer?of=accepted-offers')
  await front(page).getByRole('button', { name: 'Aktivieren' }).click()
  await front(page).getByText('Aktiv', { exact: true }).waitFor()

  await page.goto('/offers')
  await front(page).getByRole('listitem').first().waitFor()
  await swipeLeft(page)
  await front(page).getByRole('tab', { name: 'Aktiv', selected: true }).waitFor()
  await vegetables.waitFor()
  expect(await breakfast.count()).toBe(1)
})

test('an offer that asks for a survey knows that it was filled', async () => {
  const page = await phone.loggedIn()
  await page.goto('/offers/OFFER_FEEDBACK')
  await front(page).getByRole('button', { name: 'Umfrage ausfüllen' }).click()
  await page.getByText('Sehr gut').click()
  await rested(page)
  await page.getByRole('button', { name: 'Senden' }).click()
  await page.getByRole('button', { name: 'Fertig' }).waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Fertig' }).click()
  await front(page).getByText('Umfrage ausgefüllt').waitFor()
})
