import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { desk, logIn, phones, pullDown, rested, showTab, top } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))
const coupon = (page: Page, name: string) => page.getByRole('button', { name })

test('a member activates a coupon, and finds it so in the list and after a restart without a network', async () => {
  const page = await phone()
  await logIn(page)
  await showTab(page, 'Coupons')
  const cookies = coupon(page, '2 Cookies')
  await expect.poll(() => cookies.textContent()).toContain('Aktivieren')

  await cookies.click()
  await rested(page)
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await page.locator(':not([inert]) > main').getByText('Aktiviert').waitFor()
  await page.goBack()
  await expect.poll(() => cookies.textContent()).toContain('Aktiviert')

  await desk('network/none')
  await page.reload()
  await showTab(page, 'Coupons')
  await expect.poll(() => cookies.textContent()).toContain('Aktiviert')
})

test('an activation counts although its answer was lost, and can be taken back', async () => {
  const page = await phone()
  await logIn(page)
  await coupon(page, 'Eis am Stiel').click()
  await rested(page)
  await desk('lose-next-answer?of=activate')
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await page.locator(':not([inert]) > main').getByText('Aktiviert').waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Deaktivieren' }).click()
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).waitFor()
  await page.goBack()
  await expect.poll(() => coupon(page, 'Eis am Stiel').textContent()).toContain('Aktivieren')
})

test('at the till nobody waits for a page that doesn’t open or a coupon that can’t be activated: he goes on to his card', async () => {
  const page = await phone.loggedIn()
  const back = page.getByRole('status').getByRole('button', { name: 'Zurück' })
  await coupon(page, 'Eis am Stiel').waitFor()
  await page.route('**/assets/*', () => new Promise(() => {}))
  await page.getByRole('button', { name: 'Nachrichten' }).click()
  await back.click()
  await page.unrouteAll({ behavior: 'ignoreErrors' })

  await page.reload()
  await coupon(page, 'Eis am Stiel').click()
  await rested(page)
  await desk('hang-next-call?of=activate')
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await back.click()
  await page.getByRole('button', { name: 'Karte', exact: true }).click()
  await page.getByText('7046 0000 1234 5678').waitFor()
})

test('a reload leaves the member on the coupon, and the way back leads home', async () => {
  const page = await phone()
  await logIn(page)
  await coupon(page, '2 Cookies').click()
  const back = page.locator(':not([inert]) > main').getByRole('button', { name: 'Zurück' })
  await back.waitFor()
  await page.reload()
  await back.waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: 'Hallo Erika' }).waitFor()
})

test('a wrong password says so and keeps what was typed', async () => {
  const page = await phone()
  await logIn(page, 'erika.mustermann@example.com', 'wrong')
  await page.getByText('Die E-Mail-Adresse oder das Passwort ist falsch.').waitFor()
  await page.getByRole('button', { name: 'Schließen' }).click()
  expect(await page.getByLabel('Passwort', { exact: true }).inputValue()).toBe('wrong')
})

test('an old token is renewed unseen; a refused session ends at the log-in, with nothing left for the next member', async () => {
  const page = await phone()
  await logIn(page, 'max.mustermann@example.com')
  await coupon(page, 'Reifencheck gratis').click()
  await page.getByText('Profiltiefe').waitFor()
  await page.goBack()

  await desk('expire/token')
  await coupon(page, 'Eis am Stiel').click()
  await page.getByText('aus der Truhe').waitFor()
  await page.goBack()

  await desk('expire/session')
  await coupon(page, 'Limo').click()
  await page.getByRole('heading', { name: 'Einloggen oder registrieren' }).waitFor()
  await logIn(page, 'lena.neumann@example.com')
  await page.getByRole('button', { name: 'Später fragen' }).click()
  await showTab(page, 'Coupons')
  await top(page).getByText('Keine Coupons verfügbar').waitFor()
})

test('without a network the first look says what to do, and works once there is one', async () => {
  const page = await phone()
  await logIn(page, 'lena.neumann@example.com')
  await page.getByRole('button', { name: 'Später fragen' }).click()
  const greeting = page.getByText('Hallo Lena')
  await greeting.waitFor()
  await desk('network/none')
  await page.evaluate(() => indexedDB.deleteDatabase('vyr_instance'))
  await page.reload()
  // With the database the editors' texts have gone: the app has its own.
  await top(page).getByText('Bitte versuchen Sie es später erneut').waitFor()
  await desk('network/good')
  await page.getByRole('button', { name: 'Erneut versuchen' }).click()
  await greeting.waitFor()
})

test('pulled down, or after a while, the list shows what another phone has changed', async () => {
  const [mine, other] = [await phone(), await phone()]
  for (const page of [mine, other]) await logIn(page, 'max.mustermann@example.com')
  await showTab(mine, 'Coupons')
  const drink = coupon(mine, 'Heißgetränk')
  await expect.poll(() => drink.textContent()).toContain('Aktivieren')
  await coupon(other, 'Heißgetränk').click()
  await rested(other)
  await other.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await other.locator(':not([inert]) > main').getByText('Aktiviert').waitFor()

  await pullDown(mine)
  await expect.poll(() => drink.textContent()).toContain('Aktiviert')

  await rested(other)
  await other.getByRole('button', { name: 'Deaktivieren' }).click()
  await other.getByRole('button', { name: 'Aktivieren', exact: true }).waitFor()
  // He comes back to the app after lunch.
  await mine.clock.setSystemTime(Date.now() + 3_600_000)
  await mine.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect.poll(() => drink.textContent()).toContain('Aktivieren')
})
