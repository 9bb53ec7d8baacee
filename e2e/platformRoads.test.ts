import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, desk, logInToPlatform, phones, tap, top, written } from './phone'

const phone = phones()
const erika = 'erika.mustermann@example.com'

/** A member of the platform's own edition, who stands at a pump. */
async function memberPhone(email = erika) {
  await desk('edition/platform')
  const page = await phone()
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 50.8871, longitude: 7.0603, accuracy: 10 })
  await logInToPlatform(page, email)
  await page.getByText('Hallo ').waitFor()
  return page
}
async function open(page: Page, path: string) {
  // Until the phone has noted that a payment is over, each start leads back to it.
  await written(page)
  await page.goto(address + path)
}

/** What the back ends have booked of Erika. */
async function booked() {
  const { members, ledger } = await (await fetch(`${address}desk/state`)).json()
  const { points } = members.find(({ login }: { login: string }) => login === erika)
  return { points, paid: ledger.reduce((sum: number, { amount }: { amount: number }) => sum + amount, 0) }
}

test('a member fuels at the pump and pays at the till, and gets his points for both', async () => {
  const page = await memberPhone()
  await desk('pumps-run/6')
  const before = await booked()
  await tap(page, /Nie mehr anstehen/)
  await top(page).getByText('Zapfsäule auswählen').waitFor()
  await tap(page, 'Weiter')
  await tap(page, 'Bestätigen & Bezahlen')
  await top(page).getByText('Tanken abgeschlossen').waitFor()
  await tap(page, 'Zur Startseite')
  // The browser goes back as many steps: a link that comes first would be left with them.
  await page.waitForFunction(() => history.state?.depth === 0)
  const fuelled = await booked()
  expect(fuelled.paid).toBeGreaterThan(before.paid)
  // One for each litre, which costs 1,53 €.
  expect(fuelled.points).toBe(before.points + Math.floor((fuelled.paid - before.paid) / 153))

  const { code } = await (await desk('till')).json()
  await open(page, 'refueling')
  await tap(page, /Im Shop/)
  await tap(page, 'QR-Code scannen')
  await tap(page, 'Code eingeben')
  await page.getByRole('dialog').getByRole('textbox').fill(String(code))
  await tap(page, 'Fertig')
  await tap(page, 'Bestätigen & Bezahlen')
  await top(page).getByText('Zahlung abgeschlossen!').waitFor()
  expect(await booked()).toEqual({ points: fuelled.points + 32, paid: fuelled.paid + 5485 })
})

test('a member who has never looked at his card and coupons shows them at a till without a network', async () => {
  const page = await memberPhone()
  await page.getByText('Eis am Stiel').waitFor()
  await page.waitForFunction(() => performance.getEntriesByName('prepared').length)
  await written(page)
  await page.context().setOffline(true)
  await tap(page, 'Meine virtuelle Karte')
  await page.getByRole('dialog').getByRole('img', { name: 'Meine virtuelle Karte' }).waitFor()
  await tap(page, 'Schließen')
  await tap(page, /^Eis am Stiel/)
  await tap(page, 'Barcode anzeigen')
  await page.getByRole('dialog').getByRole('img', { name: 'Dein Code' }).waitFor()
})

test('a member joins a lottery with a coupon, answers a survey, orders a reward and bids', async () => {
  const page = await memberPhone()
  await open(page, 'lotteries/RUVO_Q_2027_1')
  await tap(page, 'Couponcode eingeben')
  await tap(page, 'Meine Coupons anzeigen')
  await page.getByRole('dialog').getByText('Limo 0,5 l gratis').click()
  await tap(page, 'Fertig')
  await tap(page, 'Jetzt teilnehmen!')
  await page.getByText('Du bist dabei').first().waitFor()

  const { points } = await booked()
  await open(page, 'surveys/unfilled')
  await tap(page, /^Dein Kaffee bei uns/)
  await tap(page, 'Los geht’s')
  await page.getByRole('radio', { name: 'Sehr gut' }).click()
  await tap(page, 'Senden')
  await page.getByText('Danke für deine Zeit!').waitFor()
  await expect.poll(async () => (await booked()).points).toBe(points + 50)

  await open(page, 'rewards/catalog/FLOWERS')
  await tap(page, 'In den Warenkorb')
  await tap(page, 'Zum Warenkorb')
  await tap(page, 'Weiter')
  await tap(page, 'Bestellung abschließen')
  await tap(page, 'Bestellung aufgeben')
  await page.getByText('Vielen Dank!').waitFor()
  expect((await booked()).points).toBe(points - 250)

  await open(page, 'rewards/auctions/AUCTION_COAST')
  await tap(page, 'Jetzt bieten')
  await page.getByLabel('Dein Gebot').fill('2000')
  await tap(page, 'Fertig')
  await tap(page, 'Gebot bestätigen')
  await page.getByText('Dein Gebot ist gerade das höchste.').waitFor()
})

test('a member leaves for good, and finds the way in again without his account', async () => {
  const page = await memberPhone('max.mustermann@example.com')
  await open(page, 'member-profile')
  await tap(page, 'Konto löschen')
  await tap(page, 'Trotzdem schließen')
  await page.getByText('Dein Konto ist gelöscht.').waitFor()
  const { members } = await (await fetch(`${address}desk/state`)).json()
  expect(members.map(({ login }: { login: string }) => login)).not.toContain('max.mustermann@example.com')
})
