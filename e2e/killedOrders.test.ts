import { expect, test } from 'vitest'
import { booked, order, payWith, putIntoBasket } from './orders'
import { address, holdBack, phones, tap, top } from './phone'

const phone = phones()

test.each([
  ['while the money for an order is on its way', '4242', /\/charge$/, 'In Bearbeitung', [799]],
  ['when his card was refused', '0002', 'Zahlungsfehler!', 'Wartet auf Zahlung', []],
])('killed %s, the app leads to the order at its next start', async (_, card, last, status, charges) => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  const { charged } = await booked()
  await putIntoBasket(page, 'BOTTLE', '400 Punkte + 7,99 €')
  await tap(page, 'Weiter')
  await payWith(page, 'Ändern: Zahlungsmethode', card)
  const reached = typeof last === 'string' ? page.getByText(last).waitFor() : page.waitForResponse(last)
  await tap(page, 'Bestellung abschließen')
  await tap(page, 'Bestellung aufgeben')
  await reached
  kill()
  const again = await phoneOfErika.open()
  if (charges.length) await tap(again.page, 'Bestelldetails')
  const details = again.page.getByRole('article')
  await details.getByText(status).first().waitFor()
  await details.getByText('Trinkflasche').waitFor()
  expect((await booked()).charged).toEqual([...charges, ...charged])
  again.kill()
})

test.each([
  ['leads to it at the next start', {}, 'In Bearbeitung'],
  [
    'says at the next start that it may be placed, where its lines don’t say what they are',
    { code: undefined, pricePlanCode: undefined },
    'kann schon aufgegeben sein',
  ],
])('killed before the back end has placed an order, the app %s', async (_, known, told) => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  const { points } = await booked()
  await putIntoBasket(page, 'FLOWERS')
  const redemption = await holdBack(page, /simulate=false/)
  await order(page)
  await redemption.sent
  kill()
  const again = await phoneOfErika.open()
  await again.page.route(/\/me\/orders\/\d+$/, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace('http://ruvo.localhost/', address) })
    const answer = await response.json()
    const rewards = answer.rewards.map((reward: object) => ({ ...reward, ...known }))
    await route.fulfill({ response, json: { ...answer, rewards } })
  })
  await redemption.arrive()
  const { page: next } = again
  await next.getByRole('article').or(next.getByRole('dialog')).getByText(told).first().waitFor()
  expect((await booked()).points).toBe(points - 300)
  again.kill()
})

test('an order that is paid isn’t taken for the one before, whose payment still waits under it: that one shows at the next start', async () => {
  const page = await phone.loggedIn()
  const orderBottle = async () => {
    await putIntoBasket(page, 'BOTTLE', '400 Punkte + 7,99 €')
    await order(page)
  }
  const opening = /payment-service\/payments$/
  await page.route(opening, (route) => route.fulfill({ status: 503 }))
  await orderBottle()
  await page.getByRole('heading', { name: 'Etwas ist schiefgelaufen' }).waitFor()
  await page.unroute(opening)
  await page.goto('http://ruvo.localhost/basket')
  await top(page).getByText('Wartet auf Zahlung').first().waitFor()
  await orderBottle()
  await tap(page, 'Bestelldetails')
  const details = top(page).getByRole('article')
  await details.getByText('In Bearbeitung').first().waitFor()
  // By now the app would have asked about the first one.
  await page.waitForTimeout(1500)
  await details.getByText('In Bearbeitung').first().waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
  await page.reload()
  await details.getByText('Wartet auf Zahlung').first().waitFor()
})
