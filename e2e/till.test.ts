import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import {
  bank,
  carryOut,
  charges,
  forecourt,
  goToTill,
  origin,
  pay,
  readReceipt,
  says,
  scanTill,
  takeCard,
  typeCode,
} from './forecourt'
import { desk, logIn, phones, rested, showTab, skipMinute, tap, top, written } from './phone'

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

/** How many purchases like this one his history has. */
async function lookUp(page: Page) {
  await showTab(page, 'Mehr')
  await tap(page, 'Verlauf')
  await top(page).getByText('Einkauf').first().waitFor()
  return () => top(page).getByText('54,85').count()
}

const goHome = async (page: Page) => {
  while (!(await top(page).getByRole('navigation').isVisible())) {
    await page.goBack()
    await rested(page)
  }
}

test.each<[string, string, (page: Page) => Promise<unknown>, (page: Page) => Promise<unknown>]>([
  ['whose session ends while he pays', 'expire/session', async () => undefined, logIn],
  [
    'who leaves before anybody knows whether he has paid',
    'network/none',
    skipMinute,
    async (page) => {
      await goHome(page)
      await desk('network/good')
    },
  ],
])('at the till, a member %s finds his payment where he is told to look', async (_, mishap, wait, goOn) => {
  const page = await phone.loggedIn()
  // What he has seen a moment ago doesn't hold any more.
  await lookUp(page)
  const known = (await charges()).length
  await written(page)
  await goToTill(page)
  await scanTill(page)
  await page.getByText('•••• 4242').waitFor()
  await page.route(/process-indoor/, async (route) => {
    await carryOut(route)
    await desk(mishap)
    await route.abort()
  })
  await pay(page)
  await wait(page)
  await page.getByText('Der Verlauf zeigt es').waitFor()
  await tap(page, 'Schließen')
  await goOn(page)
  await expect.poll(await lookUp(page)).toBe(known + 1)
})

test('at the till, a member whose session ends before his payment is decided reads where to look', async () => {
  const page = await phone.loggedIn()
  const known = await charges()
  await goToTill(page)
  const code = await scanTill(page)
  await page.getByText('•••• 4242').waitFor()
  await desk('pumps-run/0.2')
  await pay(page)
  await top(page).getByText('Einen Moment').waitFor()
  await desk('expire/session')
  await page.getByText('Der Verlauf zeigt es').waitFor()
  await desk('pumps-run/1')
  await expect.poll(charges).toEqual([String(code), ...known])
})

/** The member scans the same code again. */
async function scanAgain(page: Page, code: number) {
  await tap(page, 'QR-Code scannen')
  await typeCode(page, String(code))
  await top(page).getByText('54,85 €').first().waitFor()
}

test.each([
  ['late-next-call', '4242', 'Zahlung abgeschlossen!', 1],
  ['lose-next-answer', '0002', 'Fehlgeschlagen', 0],
])('at the till, the next card pays what one couldn’t: %s, %s', async (mishap, next, told, costs) => {
  const page = await phone.loggedIn()
  const known = await charges()
  await goToTill(page)
  const code = await scanTill(page)
  await takeCard(page, '0002')
  await pay(page)
  await says(page, 'Fehlgeschlagen')
  await tap(page, 'Erneut versuchen')
  await scanAgain(page, code)
  await takeCard(page, next)
  await desk(`${mishap}?of=process-indoor`)
  await pay(page)
  await says(page, told)
  expect(await charges()).toEqual([...Array(costs).fill(String(code)), ...known])
})

test('what was scanned at the till, and then paid in cash or never completed, keeps nobody from the pump', async () => {
  const page = await phone.loggedIn()
  await goToTill(page)
  const code = await scanTill(page)
  await written(page)
  const homeOffersPump = async () => {
    await page.goto(origin)
    while (!(await top(page).getByText('Hallo ').isVisible())) {
      await page.goBack()
      await rested(page)
    }
    await top(page).getByText('Nie mehr anstehen').waitFor()
  }
  await homeOffersPump()
  await page.goto(`${origin}/refueling`)
  await top(page).getByText('54,85 €').first().waitFor()
  await page.getByText('•••• 4242').waitFor()
  await desk('pumps-run/0.1')
  await pay(page)
  await top(page).getByText('Einen Moment').waitFor()
  await desk('pump/forget')
  await says(page, 'Nicht abgeschlossen')
  await written(page)
  await homeOffersPump()
  await page.goto(`${origin}/refueling`)
  await desk('pumps-run/4')
  await tap(page, 'Erneut versuchen')
  await tap(page, /Im Shop/)
  await scanAgain(page, code)
  await pay(page)
  await says(page, 'Zahlung abgeschlossen!')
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
