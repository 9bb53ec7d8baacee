import { expect, test } from 'vitest'
import {
  bank,
  charges,
  forecourt,
  goToTill,
  origin,
  pay,
  readReceipt,
  says,
  scanTill,
  takeCard,
  tap,
  typeCode,
} from './forecourt'
import { desk, phones, written } from './phone'

forecourt()
const phone = phones()

test('at the till, a payment that the gateway has given up is told once it is made', async () => {
  const page = await phone.loggedIn()
  const known = await charges()
  await goToTill(page)
  const code = await scanTill(page)
  await page.getByText('•••• 4242').waitFor()
  await desk('late-next-call?of=process-indoor')
  await pay(page)
  await says(page, 'Zahlung abgeschlossen!')
  expect(await charges()).toEqual([String(code), ...known])
})

test('at the till, from the link to the receipt', async () => {
  const page = await phone.loggedIn()
  await goToTill(page)
  await typeCode(page, '77')
  await page.getByText('Ungültiger QR-Code').waitFor()
  await tap(page, 'Schließen')
  const code = await scanTill(page)
  await takeCard(page, '3220')
  const known = await charges()
  await pay(page)
  await bank(page, 'Ja')
  await says(page, 'Zahlung abgeschlossen!')
  // The cashier asks for it.
  await page.locator('[data-state=top]').getByText('54,85 €').waitFor()
  const all = await charges()
  expect(all).toEqual([String(code), ...known])
  // Until the phone has noted that it is over, each start leads back here.
  await written(page)
  await page.goto(`${origin}/transactions`)
  // The latest comes first.
  await page.getByText('54,85').locator('visible=true').first().click()
  await readReceipt(page)
})
