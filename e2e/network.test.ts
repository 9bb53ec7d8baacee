import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { desk, logIn, phones, rested, showTab } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

/** The app has fetched what the member may want next. The network rests for a moment before it does. */
const prepared = (page: Page) => page.waitForFunction(() => performance.getEntriesByName('prepared').length)

test('with a slow network, what was seen before shows before any answer comes', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('2 Cookies').waitFor()
  await desk('network/slow')
  // However long a busy machine takes to show it, these take longer.
  await page.route('**/b2c/me/**', () => undefined)
  await page.reload()
  await page.getByText('2 Cookies').waitFor()
})

test('an accepted change is a success, even when nobody can look at its result', async () => {
  const page = await phone()
  await logIn(page, 'max.mustermann@example.com')
  await page.getByRole('button', { name: 'Eis am Stiel' }).click()
  await page.getByText('aus der Truhe').waitFor()
  await page.route('**/b2c/me/coupons/*', (route) => route.abort())
  await rested(page)
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await page.locator(':not([inert]) > main').getByText('Aktiviert').waitFor()
  expect(await page.getByRole('button', { name: 'Aktivieren', exact: true }).count()).toBe(0)
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('without a network, a page that was never open says why it can’t open', async () => {
  const page = await phone()
  await logIn(page)
  const messages = page.getByRole('button', { name: 'Nachrichten' })
  await messages.waitFor()
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  await messages.click()
  await page.getByRole('dialog').getByText('Bitte versuch es später noch einmal').waitFor()
})

test('who first opens the menu without a network can leave his account, and has the menu as soon as the network is back', async () => {
  const page = await phone()
  // Nobody is as quick as to open it before the app has asked.
  await page.route('**/navigations/alias/more_menu*', (route) => route.abort())
  await logIn(page)
  await prepared(page)
  await page.context().setOffline(true)
  await showTab(page, 'Mehr')
  await page.getByRole('button', { name: 'Erneut versuchen' }).waitFor()
  await page.getByRole('button', { name: 'Ausloggen' }).waitFor()
  await page.unroute('**/navigations/alias/more_menu*')
  await page.context().setOffline(false)
  await page.getByRole('button', { name: 'Einstellungen' }).waitFor()
})

test('a member can log out without a network, and leaves nothing of him on the screen', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  await page.reload()
  await prepared(page)
  // Not out of the browser's own store either, as after an update.
  await page.route('**', (route) => route.abort())
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await rested(page)
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByLabel('E-Mail').waitFor()
  await expect.poll(() => page.getByText('Hallo Erika').count()).toBe(0)
})
