import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import {
  bank,
  type Case,
  charges,
  choosePump,
  forecourt,
  hurry,
  origin,
  pay,
  readReceipt,
  refuel,
  says,
} from './forecourt'
import { desk, phones, tap, top } from './phone'

forecourt()
const phone = phones()

/** The back end's answers about a refuelling come later than the next question is due: how many were asked for at once. */
async function slowAnswers(page: Page) {
  const seen = { now: 0, most: 0 }
  await page.route(/\/customer-transactions\/\d+$/, async (route) => {
    seen.most = Math.max(seen.most, ++seen.now)
    await new Promise((resolve) => setTimeout(resolve, 2500))
    await route.continue().catch(() => undefined)
    seen.now--
  })
  return seen
}

test('with five taps from home a pump is released, and the road goes on to the receipt', async () => {
  const page = await phone.loggedIn()
  const asked = await slowAnswers(page)
  // Quicker ones could be free before the first slow answer says that they soon are.
  await desk('pumps-run/0.2')
  await choosePump(page, {})
  // Another station may lie across the road.
  await page.getByText('Ruvo Köln-PorzFrankfurter Straße 480').last().waitFor()
  await pay(page)
  await page.getByText('Zapfpistole noch nicht abnehmen!').first().waitFor()
  await hurry()
  await says(page, 'Tanken abgeschlossen')
  await tap(page, 'Nein, danke')
  await page.waitForTimeout(3000)
  await says(page, 'Tanken abgeschlossen')
  expect(asked.most).toBe(1)
  await tap(page, 'Belegdetails')
  await readReceipt(page)
  await page.goto(origin)
  await page.getByText('Nie mehr anstehen').waitFor()
  // What he has fuelled counts at once.
  await page.getByText('Noch 14 Liter').waitFor({ state: 'hidden' })
})

const cases: Record<string, Case> = {
  'the bank asks, and he says yes': { card: '3220', after: (page) => bank(page, 'Ja') },
  'he pays a part with points': {
    points: '5 € Tankrabatt',
    after: (page) => page.getByText('5,63 €').waitFor(),
  },
  'the bank asks, and he says no': {
    card: '3220',
    after: (page) => bank(page, 'Nein'),
    told: 'Wir konnten den Betrag auf deinem Konto nicht reservieren',
    costs: 0,
  },
  'the pump is taken': { pump: 2, told: 'Zapfsäule leider nicht verfügbar', costs: 0 },
}

test.each(Object.entries(cases))('%s', async (_, one) => refuel(await phone.loggedIn(), one))

test('home says that the tank fills until it is paid, and no longer', async () => {
  const page = await phone.loggedIn()
  const known = await charges()
  const litres = page.getByText(/^Noch \d+ Liter$/)
  const before = await litres.textContent()
  // He is home before the tank is full.
  await desk('pumps-run/0.2')
  await choosePump(page, {})
  await pay(page)
  await page.getByText('Zapfpistole noch nicht abnehmen!').first().waitFor()
  await tap(page, 'Schließen')
  await page.getByRole('button', { name: /Tankvorgang/ }).waitFor()
  await hurry()
  await page.getByRole('button', { name: /Nie mehr anstehen/ }).waitFor({ timeout: 60_000 })
  await expect.poll(() => litres.textContent()).not.toBe(before)
  expect((await charges()).length - known.length).toBe(1)
})

test('whoever has released another pump with his second phone reads which one it is', async () => {
  const [mine, second] = [await phone.loggedIn(), await phone.loggedIn()]
  const known = await charges()
  await desk('pumps-run/0.2')
  await choosePump(mine, { pump: 3 })
  await choosePump(second, { pump: 6 })
  await pay(second)
  await second.getByText('Zapfpistole noch nicht abnehmen!').first().waitFor()
  await pay(mine)
  await mine.getByText('Bitte schließe deinen aktuellen Tankvorgang ab').locator('visible=true').first().waitFor()
  await top(mine).getByRole('definition').getByText('6', { exact: true }).waitFor()
  await hurry()
  await says(mine, 'Tanken abgeschlossen')
  expect((await charges()).length - known.length).toBe(1)
})
