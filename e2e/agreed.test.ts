import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { choosePump, goToTill, pay, typeCode } from './forecourt'
import { booked } from './orders'
import { address, desk, phones, rested, tap, top } from './phone'

const phone = phones()
const origin = 'http://ruvo.localhost/'
afterEach(() => desk('network/good'))

const dialog = (page: Page) => page.getByRole('dialog')

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** What the back end says, changed before the app reads it, or late. */
const altered = <T>(page: Page, call: RegExp, alter: (answer: T) => object, late = 0) =>
  page.route(call, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace(origin, address) })
    await pause(late)
    await route.fulfill({ response, json: alter(await response.json()) })
  })
const priced = (page: Page, price: object, late = 0) =>
  altered(page, /simulate=true/, (answer: object) => ({ ...answer, ...price }), late)

async function toSummary(page: Page, code = 'FLOWERS') {
  await page.goto(`${origin}rewards/catalog/${code}`)
  await tap(page, 'In den Warenkorb')
  await tap(page, 'Zum Warenkorb')
  await tap(page, 'Weiter')
}

/** To the last button. */
async function toOperation(page: Page, name: string) {
  await page.goto(`${origin}points`)
  await tap(page, name)
  await rested(page)
  await page.locator('button[name=points_operation_value_stepper_plus]').click()
  const card = page.getByLabel('Mitgliedskartennummer')
  if (await card.isVisible()) await card.fill('7046000012100240')
  await tap(page, 'Weiter')
  await tap(page, 'Weiter')
}

// What a member has agreed to is what is taken. Whatever costs more by then, he is asked again.
const dearer: Record<string, { agree: (page: Page) => Promise<unknown>; asked: string }> = {
  'an order whose new price is slow to come': {
    async agree(page) {
      await priced(page, { points: 200, pointTypes: [] })
      await toSummary(page)
      // When his address comes, the price is asked for once more.
      await page.getByText('Lindenallee').waitFor()
      await page.locator('button[data-busy=false]', { hasText: 'Bestellung abschließen' }).waitFor()
      await page.locator('[data-state=top]').getByRole('definition').getByText('200').waitFor()
      await page.unroute(/simulate=true/)
      await priced(page, {}, 5000)
      await tap(page, 'Bestellung abschließen')
      await dialog(page).getByText('200 Punkte').waitFor()
      await tap(page, 'Bestellung aufgeben')
    },
    asked: '300 Punkte',
  },
  'a transfer that costs more since its summary opened': {
    async agree(page) {
      await priced(page, { points: 50 })
      await toOperation(page, 'Punkte übertragen')
      await page.getByRole('definition').getByText('50 Punkte').waitFor()
      await page.unroute(/simulate=true/)
      await tap(page, 'Punkte übertragen')
    },
    asked: '100 Punkte',
  },
  'what the till has listed since the member read it': {
    async agree(page) {
      const call = /customer-transactions\/\d+$/
      await altered(page, call, (purchase: { amount: number }) => ({ ...purchase, amount: purchase.amount - 429 }))
      await goToTill(page)
      const { code } = await (await desk('till')).json()
      await typeCode(page, String(code))
      await top(page).getByText('50,56 €').first().waitFor()
      await page.getByText('•••• 4242').waitFor()
      await page.unroute(call)
      await pay(page)
    },
    asked: '54,85',
  },
  'a discount at the pump that costs more points by now': {
    async agree(page) {
      interface Offered {
        rewards: readonly { pricePlans: readonly object[] }[]
      }
      await altered(page, /reward-inquiries\?simulate=true/, ({ rewards }: Offered) => ({
        rewards: rewards.map(({ pricePlans }) => ({
          pricePlans: pricePlans.map((plan) => ({ ...plan, points: 100 })),
        })),
      }))
      await choosePump(page, { points: '5 € Tankrabatt' })
      await pay(page)
    },
    asked: '500 Punkte',
  },
}

test.each(Object.entries(dearer))('%s is never taken unasked', async (_, { agree, asked }) => {
  const page = await phone.loggedIn()
  const before = await booked()
  await agree(page)
  await dialog(page).getByText(asked).waitFor()
  await tap(page, 'Abbrechen')
  await pause(1000)
  expect(await booked()).toEqual(before)
})

// Nothing but his own word stands between a member and what he wants to pay.
const ways: Record<string, { go: (page: Page) => Promise<unknown>; reaches: string }> = {
  'his only card couldn’t be checked at first': {
    async go(page) {
      await desk('fail-next-call?of=/sessions')
      await toOperation(page, 'Punkte kaufen')
      await page.locator('button[name=next_button]:not([aria-busy=true])').waitFor()
      await tap(page, 'Punkte kaufen')
    },
    reaches: 'Deine neuen Punkte sind da',
  },
  'only the back end’s price asks for money, such as for the delivery': {
    async go(page) {
      await priced(page, { moneyAmount: 4.95 })
      await toSummary(page)
      await tap(page, 'Bestellung abschließen')
    },
    reaches: 'zahlst 4,95',
  },
  'his open order has come without its details': {
    async go(page) {
      await page.route(/orders\/61040/, (route) => route.abort())
      await page.goto(`${origin}orders`)
      await tap(page, /#61040/)
      await page.getByRole('button', { name: 'Erneut bezahlen' }).waitFor()
      await page.unroute(/orders\/61040/)
      await tap(page, 'Erneut bezahlen')
    },
    reaches: '•••• 4242',
  },
}

test.each(Object.entries(ways))('a member can pay when %s', async (_, { go, reaches }) => {
  const page = await phone.loggedIn()
  await go(page)
  await dialog(page).getByText(reaches).waitFor()
})
