import { afterEach, expect, test } from 'vitest'
import { desk, logIn, phones, rested, showTab } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

test('with a slow network, what was seen before shows before any answer comes', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('2 Cookies').waitFor()
  await desk('network/slow')
  let answers = 0
  page.on('response', (response) => void (response.url().includes('/b2c/me/') && answers++))
  await page.reload()
  await page.getByText('2 Cookies').waitFor()
  expect(answers).toBe(0)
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

test('a member can log out without a network, and leaves nothing of him on the screen', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  await page.reload()
  await page.getByText('Hallo Erika').first().waitFor()
  await page.waitForLoadState('networkidle')
  // Not out of the browser's own store either, as after an update.
  await page.route('**', (route) => route.abort())
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await rested(page)
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByLabel('E-Mail').waitFor()
  await expect.poll(() => page.getByText('Hallo Erika').count()).toBe(0)
})
