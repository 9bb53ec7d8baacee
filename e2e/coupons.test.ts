import { afterEach, expect, test } from 'vitest'
import { desk, logIn, phones } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

test('a member activates a coupon, and finds it so in the list and after a restart without a network', async () => {
  const page = await phone()
  await logIn(page)
  const coupon = page.getByRole('button', { name: '2 Cookies' })
  await expect.poll(() => coupon.textContent()).toContain('Aktivieren')

  await coupon.click()
  await page.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await page.locator(':not([inert]) > main').getByText('Aktiviert').waitFor()
  await page.goBack()
  await expect.poll(() => coupon.textContent()).toContain('Aktiviert')

  await desk('network/none')
  await page.reload()
  await expect.poll(() => coupon.textContent()).toContain('Aktiviert')
})

test('a reload leaves the member on the coupon, and the way back leads to the list', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('2 Cookies').click()
  const back = page.locator(':not([inert]) > main').getByRole('button', { name: 'Zurück' })
  await back.waitFor()
  await page.reload()
  await back.waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: 'Coupons' }).waitFor()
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
  await page.getByText('Reifencheck gratis').click()
  await page.getByText('Profiltiefe').waitFor()
  await page.goBack()

  await desk('expire/token')
  await page.getByText('Eis am Stiel').click()
  await page.getByText('aus der Truhe').waitFor()
  await page.goBack()

  await desk('expire/session')
  await page.getByText('Limo').click()
  await logIn(page, 'lena.neumann@example.com')
  await page.getByText('Keine Coupons verfügbar').waitFor()
})

test('without a network the first look says what to do, and works once there is one', async () => {
  const page = await phone()
  await logIn(page, 'lena.neumann@example.com')
  await page.getByText('Keine Coupons verfügbar').waitFor()
  await desk('network/none')
  await page.evaluate(() => indexedDB.deleteDatabase('vyr_instance'))
  await page.reload()
  await page.getByText('Problem mit Ihrer Netzwerkverbindung').waitFor()
  await desk('network/good')
  await page.getByRole('button', { name: 'Erneut versuchen' }).click()
  await page.getByText('Keine Coupons verfügbar').waitFor()
})

test('pulled down, the list shows what another phone has changed', async () => {
  const [mine, other] = [await phone(), await phone()]
  for (const page of [mine, other]) await logIn(page, 'max.mustermann@example.com')
  const coupon = mine.getByRole('button', { name: 'Heißgetränk' })
  await expect.poll(() => coupon.textContent()).toContain('Aktivieren')
  await other.getByText('Heißgetränk').click()
  await other.getByRole('button', { name: 'Aktivieren', exact: true }).click()
  await other.locator(':not([inert]) > main').getByText('Aktiviert').waitFor()

  const fingers = await mine.context().newCDPSession(mine)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: 200, y: 200 })
  for (const y of [260, 320, 400]) await touch('touchMove', { x: 200, y })
  await touch('touchEnd')
  await expect.poll(() => coupon.textContent()).toContain('Aktiviert')
})
