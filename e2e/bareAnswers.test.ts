import type { Page } from 'playwright'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { address, desk, logIn, logInToPlatform, phones, tap } from './phone'

const phone = phones()

beforeAll(async () => {
  await desk('answers/bare')
  await desk('pumps-run/4')
})
afterAll(() => desk('answers/full'))

async function standAtPumps(page: Page) {
  const context = page.context()
  await context.grantPermissions(['geolocation'], { origin: new URL(address).origin })
  await context.setGeolocation({ latitude: 50.8871, longitude: 7.0603, accuracy: 10 })
}

async function pay(page: Page) {
  await tap(page, 'Weiter')
  await page.getByText('•••• 4242').waitFor()
  await tap(page, 'Bestätigen & Bezahlen')
  await page.getByRole('heading', { name: 'Tanken abgeschlossen' }).waitFor()
}

test('whatever the back ends may leave out, a member comes from the log-in to his receipt', async () => {
  await desk('edition/brand')
  const page = await phone()
  await standAtPumps(page)
  await logIn(page)
  await tap(page, /Nie mehr anstehen/)
  await tap(page, 'Zapfsäule Nr. 3')
  await tap(page, '50 €')
  await pay(page)
  await tap(page, 'Belegdetails')
  await tap(page, /^Beleg$/)
  await page.getByText('Vielen Dank und gute Fahrt!').waitFor()

  // Fetched by itself, a coupon is still the one of the list.
  const coupons = page.locator('main [data-about]')
  const countCoupons = async () => {
    await page.goto(`${address}coupons-and-vouchers`)
    await page.getByRole('tab', { name: 'Inaktiv' }).waitFor()
    await expect.poll(() => coupons.count()).toBeGreaterThan(0)
    return coupons.count()
  }
  const known = await countCoupons()
  const details = page.waitForResponse(/\/me\/coupons\/1002342$/)
  await page.goto(`${address}coupons-and-vouchers/1002342`)
  await details
  expect(await countCoupons()).toBe(known)
})

test('so does one with the platform’s own edition, to what he has paid', async () => {
  await desk('edition/platform')
  const page = await phone()
  await standAtPumps(page)
  await logInToPlatform(page)
  await tap(page, /Nie mehr anstehen/)
  await tap(page, 'Zapfsäule Nr. 3')
  await page.getByLabel('Gewünschter Betrag').fill('50')
  await pay(page)
  const { ledger } = await (await fetch(`${address}desk/state`)).json()
  const paid = (ledger[0].amount / 100).toFixed(2).replace('.', ',')
  await page.getByText(new RegExp(`^${paid}\\s€$`)).waitFor()
})
