import { expect, test } from 'vitest'
import { phones, rested, showTab, written } from './phone'

const newPhone = phones()

test('a member finds lotteries by a word, also without a network, and the word is there after a restart', async () => {
  const page = await newPhone.loggedIn()
  await showTab(page, 'Gewinnspiele')
  // Without a network it finds what has come by then.
  await page.getByText('Das große Winterlos').locator('visible=true').first().waitFor()
  await page.getByRole('button', { name: 'Suchen' }).click()
  const field = page.getByRole('searchbox')
  await field.waitFor()
  await page.context().setOffline(true)
  await field.fill('WINTERLÓS')
  await page.getByRole('button', { name: 'Das große Winterlos' }).waitFor()
  await field.press('Enter')
  await page.getByRole('heading', { name: 'Suchergebnisse' }).waitFor()
  // The list stands there until the search has come in over it.
  await expect.poll(() => page.getByRole('listitem').count()).toBe(1)

  await written(page)
  await page.context().setOffline(false)
  await page.reload()
  await showTab(page, 'Gewinnspiele')
  await rested(page)
  await page.getByRole('button', { name: 'Suchen' }).click()
  await page.getByRole('button', { name: 'WINTERLÓS' }).click()
  await page.getByRole('button', { name: 'Das große Winterlos' }).waitFor()
})
