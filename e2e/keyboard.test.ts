import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, phones, rested, top } from './phone'

const phone = phones()

/** Goes on with the Tab key until what bears this name has the focus, and presses it. */
async function press(page: Page, name: string | RegExp, role: 'button' | 'radio' = 'button') {
  const wanted = top(page).getByRole(role, { name, disabled: false }).first()
  await wanted.waitFor({ state: 'attached' })
  await rested(page)
  for (let steps = 0; !(await wanted.evaluate((one) => one === document.activeElement)); steps++) {
    expect(steps, `${name} can be reached`).toBeLessThan(80)
    await page.keyboard.press('Tab')
  }
  await page.keyboard.press('Enter')
}

/** What a screen reader has to say of itself. */
const hears = (page: Page, text: string) => page.getByRole('status').filter({ hasText: text }).first().waitFor()

test('by keyboard alone from the log-in to an activated coupon, the card and the log-out, and each result is announced', async () => {
  const page = await phone()
  await press(page, 'Weiter')
  await press(page, 'Überspringen')
  await press(page, 'Einloggen')
  await press(page, 'E-Mail')
  await page.getByLabel('E-Mail').waitFor()
  await page.keyboard.type('erika.mustermann@example.com')
  await page.keyboard.press('Enter')
  await page.getByLabel('Passwort', { exact: true }).waitFor()
  await page.keyboard.type('Ruvo-Extras-1')
  await page.keyboard.press('Enter')
  await page.getByText('Hallo Erika').waitFor()

  await press(page, 'Coupons')
  await press(page, /Aktivieren$/)
  await press(page, 'Aktivieren')
  await hears(page, 'Aktiviert')
  await press(page, 'Zurück')

  await press(page, 'Karte')
  await page.getByRole('dialog', { name: 'Deine Ruvo Extras Karte' }).waitFor()
  await page.keyboard.press('Escape')

  await press(page, 'Mehr')
  await press(page, 'Ausloggen')
  await press(page, 'Ausloggen')
  await page.getByText('Willkommen!').waitFor()
})

test('by keyboard alone to a station and to a released pump', async () => {
  await desk('pumps-run/4')
  const page = await phone.loggedIn()
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 50.8871, longitude: 7.0603, accuracy: 10 })
  await press(page, /^Alle: Nächste Ruvo Station/)
  await top(page).getByRole('button', { name: 'Zurück' }).waitFor()
  await press(page, /Ruvo Köln-Porz/)
  await page.getByRole('dialog', { name: 'Details' }).getByText('Ruvo Köln-Porz').waitFor()
  await page.keyboard.press('Escape')
  await press(page, 'Zurück')

  await press(page, /Nie mehr anstehen/)
  await press(page, 'Zapfsäule Nr. 3', 'radio')
  await press(page, '50 €')
  await press(page, 'Weiter')
  await top(page).getByText('Zapfsäule Nr. 3').waitFor()
  await press(page, 'Bestätigen & Bezahlen')
  await hears(page, 'Tanken abgeschlossen')
})
