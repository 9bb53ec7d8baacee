import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { address, desk, phones, rested, tap } from './phone'

const phone = phones()
const origin = 'http://ruvo.localhost/'
afterEach(() => desk('network/good'))

const dialog = (page: Page) => page.getByRole('dialog')

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** The back end's price, changed before the app reads it, or late. */
const priced = (page: Page, price: object, late = 0) =>
  page.route(/simulate=true/, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace(origin, address) })
    await pause(late)
    await route.fulfill({ response, json: { ...(await response.json()), ...price } })
  })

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

async function points() {
  const { members } = await (await fetch(`${address}desk/state`)).json()
  return members.find(({ login }: { login: string }) => login.startsWith('erika')).points as number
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
}

test.each(Object.entries(dearer))('%s is never taken unasked', async (_, { agree, asked }) => {
  const page = await phone.loggedIn()
  const before = await points()
  await agree(page)
  await dialog(page).getByText(asked).waitFor()
  await tap(page, 'Abbrechen')
  await pause(1000)
  expect(await points()).toBe(before)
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
