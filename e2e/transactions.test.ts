import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { desk, phones, showTab, tap } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

const rows = (page: Page) => page.locator('[data-key=transactions_item_widget_tap_gesture]')
async function openHistory(page: Page) {
  await showTab(page, 'Mehr')
  await tap(page, 'Verlauf')
  await rows(page).first().waitFor()
}

test('a member finds a purchase of some weeks ago and its receipt, and both are there without a network', async () => {
  const page = await phone.loggedIn()
  await openHistory(page)
  await tap(page, 'Filter')
  await page.getByRole('radio', { name: 'Datum aufsteigend' }).click()
  await page.getByRole('combobox').selectOption('Letzte 60 Tage')
  await tap(page, /^Übernehmen \(\d\d\)$/)
  await rows(page).filter({ hasText: 'Ruvo Köln-Porz' }).first().click()
  await page.getByRole('cell', { name: 'Super E10' }).waitFor()
  await tap(page, 'Beleg')
  await page.getByText('Vielen Dank und gute Fahrt!').waitFor({ state: 'attached' })

  await desk('network/none')
  await page.reload()
  await page.getByText('Vielen Dank und gute Fahrt!').waitFor({ state: 'attached' })
  await tap(page, 'Zurück')
  await page.getByRole('cell', { name: 'Super E10' }).waitFor()
  await tap(page, 'Zurück')
  await expect.poll(() => rows(page).count()).toBeGreaterThan(5)
})

test('without a network a purchase that was never opened shows what the list knows, and the rest later', async () => {
  const page = await phone.loggedIn()
  await openHistory(page)
  await desk('network/none')
  await rows(page).first().click()
  await page.getByText('7046 0000 1234 5678').waitFor()
  const retry = page.getByRole('button', { name: 'Erneut versuchen' })
  await retry.waitFor()
  await desk('network/good')
  await retry.click()
  await page.getByRole('cell', { name: 'Kraftstoff' }).waitFor()
})
