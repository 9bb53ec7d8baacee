import { expect, test } from 'vitest'
import { booked, order, payWith, putIntoBasket } from './orders'
import { address, desk, fillLogin, openLogin, phones, rested, showTab, skipMinute, tap, top } from './phone'

const phone = phones()

const lose = (call: string) => desk(`lose-next-answer?of=${encodeURIComponent(call)}`)

test('a member orders for points, and for points and money, once, also when an answer is lost', async () => {
  const page = await phone.loggedIn()
  const before = await booked()
  await putIntoBasket(page, 'FLOWERS')
  await order(page)
  await page.getByText('Vielen Dank!').waitFor()
  expect(await booked()).toEqual({ points: before.points - 300, charged: before.charged })

  await putIntoBasket(page, 'BOTTLE', '400 Punkte + 7,99 €')
  const priced = page.waitForResponse((answer) => !!answer.request().postData()?.includes('deliveryAddress'))
  await tap(page, 'Weiter')
  await priced
  // While he reads the question, the network is gone for a moment.
  await page.route(/simulate=true/, (route) => route.abort(), { times: 1 })
  await tap(page, 'Bestellung abschließen')
  await page.getByText('Du hast gerade kein Netz').waitFor()
  await lose('redemptions?simulate=false')
  await tap(page, 'Bestellung aufgeben')
  await page.getByText('Vielen Dank!').waitFor()
  expect(await booked()).toEqual({ points: before.points - 700, charged: [799, ...before.charged] })

  await page.goto('/basket')
  await top(page).getByText('Dein Warenkorb ist leer').waitFor()
  await page.goto('/orders')
  await page.getByText('Bestellungen (5)').waitFor()
  await page.getByRole('button', { name: '#61041' }).click()
  await tap(page, 'Bestellung stornieren')
  await page.getByRole('article').getByText('Storniert').first().waitFor()
  expect((await booked()).points).toBe(before.points - 400)
})

test('an order that nobody can answer for may be placed: the member learns it, and orders nothing twice', async () => {
  const page = await phone.loggedIn()
  const { points } = await booked()
  await putIntoBasket(page, 'FLOWERS')
  await tap(page, 'Weiter')
  await tap(page, 'Bestellung abschließen')
  await lose('redemptions?simulate=false')
  // What there was before is known by then: without it nobody could look for what is new.
  await page.route(/redemptions\?simulate=false/, async (route) => {
    await page.route('**/me/orders*', (route) => route.abort())
    await route.continue()
  })
  await tap(page, 'Bestellung aufgeben')
  await skipMinute(page)
  await page.getByText('kann schon aufgegeben sein').waitFor()
  await page.unroute('**/me/orders*')

  // The next start looks what has become of it.
  await page.goto('/')
  await page.getByRole('article').getByText('Wildblumen für den Balkon').waitFor()
  await page.goto('/basket')
  await top(page).getByText('Dein Warenkorb ist leer').waitFor()
  expect((await booked()).points).toBe(points - 300)
})

test('an order that the card refuses stays open, until it is paid with another one', async () => {
  const page = await phone.loggedIn()
  const { charged } = await booked()
  await putIntoBasket(page, 'BOTTLE', '400 Punkte + 7,99 €')
  await tap(page, 'Weiter')
  await payWith(page, 'Ändern: Zahlungsmethode', '0002')
  await tap(page, 'Bestellung abschließen')
  await tap(page, 'Bestellung aufgeben')
  await page.getByText('Zahlungsfehler!').waitFor()
  await tap(page, 'Abbrechen')
  const order = page.getByRole('article')
  await order.getByText('Wartet auf Zahlung').first().waitFor()
  expect((await booked()).charged).toEqual(charged)

  await payWith(page, 'Erneut bezahlen', '4242')
  await order.getByText('In Bearbeitung').first().waitFor()
  expect((await booked()).charged).toEqual([799, ...charged])
})

test.each([
  ['before he agrees', 'Bestellung abschließen', 'Du zahlst jetzt 400 Punkte + 7,99'],
  ['after he has agreed', 'Bestellung aufgeben', 'Der Preis hat sich geändert: Du zahlst jetzt 7,99'],
])('a price that rises %s is never paid unasked', async (_, changesAt, question) => {
  const page = await phone.loggedIn()
  const { charged } = await booked()
  await page.route(/simulate=true/, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace('http://ruvo.localhost/', address) })
    await route.fulfill({ response, json: { ...(await response.json()), moneyAmount: 5.99 } })
  })
  await putIntoBasket(page, 'BOTTLE', '400 Punkte + 7,99 €')
  // His address changes the question once more.
  const asked = page.waitForResponse((answer) => !!answer.request().postData()?.includes('deliveryAddress'))
  await tap(page, 'Weiter')
  await asked
  await page.locator('[data-state=top]').getByRole('definition').getByText('5,99').waitFor()
  for (const button of ['Bestellung abschließen', 'Bestellung aufgeben']) {
    if (button === changesAt) await page.unrouteAll({ behavior: 'wait' })
    const priced = button === 'Bestellung abschließen' && page.waitForResponse(/simulate=true/)
    await tap(page, button)
    await priced
  }
  await page.getByRole('dialog').getByText(question).waitFor()
  await tap(page, 'Abbrechen')
  expect((await booked()).charged).toEqual(charged)
})

test('whoever lets the question lie reads what the order costs by then', async () => {
  const page = await phone.loggedIn()
  const before = await booked()
  await putIntoBasket(page, 'FLOWERS')
  await tap(page, 'Weiter')
  await tap(page, 'Bestellung abschließen')
  await page.getByRole('dialog').getByText('300 Punkte').waitFor()
  await page.waitForLoadState('networkidle')
  await page.route(/simulate=true/, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace('http://ruvo.localhost/', address) })
    await route.fulfill({ response, json: { ...(await response.json()), points: 400, pointTypes: [] } })
  })
  await page.waitForTimeout(10_500)
  await tap(page, 'Bestellung aufgeben')
  await page.getByRole('dialog').getByText('400 Punkte').waitFor()
  await tap(page, 'Abbrechen')
  expect(await booked()).toEqual(before)
})

test('when the browser sends an order again by itself, the member learns that there are two', async () => {
  const page = await phone.loggedIn()
  await putIntoBasket(page, 'FLOWERS')
  await desk(`repeat-next-call?of=${encodeURIComponent('redemptions?simulate=false')}`)
  await order(page)
  await page.getByText('liegt uns jetzt 2-mal vor').waitFor()
})

test.each([
  ['carried out late', 'late-next-call', 'Schließen'],
  ['sent again by the browser', 'repeat-next-call', ''],
])('an order whose cancellation is %s shows as cancelled by itself', async (_, mishap, button) => {
  const page = await phone.loggedIn()
  await putIntoBasket(page, 'FLOWERS')
  await order(page)
  await tap(page, 'Bestelldetails')
  await desk(`${mishap}?of=/cancel`)
  await tap(page, 'Bestellung stornieren')
  if (button) await tap(page, button)
  await page.getByRole('article').getByText('Storniert').first().waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('a basket that is open in two windows is ordered once', async () => {
  const page = await phone.loggedIn('max.mustermann@example.com')
  const { points } = await booked('max')
  await putIntoBasket(page, 'TREES')
  const other = await page.context().newPage()
  await other.goto('http://ruvo.localhost/basket')
  for (const window of [page, other]) {
    await tap(window, 'Weiter')
    await tap(window, 'Bestellung abschließen')
  }
  await page.route(/simulate=false/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    await route.continue()
  })
  for (const window of [page, other]) await tap(window, 'Bestellung aufgeben')
  await page.getByText('Vielen Dank!').waitFor()
  await other.getByText(/Warenkorb hat sich inzwischen geändert|Deine Bestellung ist bei uns/).waitFor()
  expect((await booked('max')).points).toBe(points - 500)
})

test('what can’t be ordered says why, and takes nothing', async () => {
  const page = await phone.loggedIn()
  const before = await booked()
  await putIntoBasket(page, 'FLASHLIGHT')
  await rested(page)
  await page.getByRole('button', { name: 'Mehr', exact: true }).click()
  await page.getByText('kannst du höchstens einmal bestellen').waitFor()
  await putIntoBasket(page, 'TOOLS', '6.500 Punkte')
  await page.getByRole('button', { name: 'Weniger', disabled: false }).click()
  await page.getByRole('alert').getByText('nicht genug Punkte').waitFor()
  expect(await booked()).toEqual(before)
})

test('a guest’s basket is still there when he has logged in on the way to his order, and gone after the log-out', async () => {
  const page = await phone()
  await openLogin(page)
  await page.goto(address)
  await page.getByRole('button', { name: 'Nächste Ruvo Station' }).click()
  await page.goto(`${address}rewards/catalog/CUPS`)
  await tap(page, 'In den Warenkorb')
  await tap(page, 'Zum Warenkorb')
  await tap(page, 'Weiter')
  await tap(page, 'Einloggen')
  await page.getByRole('button', { name: 'E-Mail' }).click()
  // The basket has gone behind the form.
  await expect.poll(() => page.getByRole('button', { name: 'Weiter' }).count()).toBe(1)
  await fillLogin(page, 'erika.mustermann@example.com', 'Ruvo-Extras-1')
  await page.getByText('Hallo Erika').waitFor()
  await page.goto(`${address}basket`)
  await page.getByText('Zwei Espressotassen').waitFor()

  await page.goBack()
  await rested(page)
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page.getByLabel('E-Mail').waitFor()
  await page.goto(address)
  await page.getByRole('button', { name: 'Nächste Ruvo Station' }).click()
  await page.getByRole('button', { name: 'Nächste Ruvo Station' }).waitFor({ state: 'hidden' })
  await page.goto(`${address}basket`)
  await top(page).getByText('Dein Warenkorb ist leer').waitFor()
})
