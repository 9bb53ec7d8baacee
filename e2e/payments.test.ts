import type { Page, Route } from 'playwright'
import { expect, test } from 'vitest'
import { address, desk, holdBack, phones, rested, skipMinute, stored } from './phone'

const phone = phones()

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
async function tap(page: Page, name: string) {
  const wanted = button(page, name).last()
  await wanted.waitFor()
  await rested(page)
  await wanted.click()
}

/** To the last button before 500 points are bought for 4.99 €. */
async function choosePoints(page: Page, card = '•••• 4242') {
  await page.goto('http://ruvo.localhost/points')
  await tap(page, 'Punkte kaufen')
  await rested(page)
  await page.locator('button[name=points_operation_value_stepper_plus]').click()
  await tap(page, 'Weiter')
  await tap(page, 'Weiter')
  await page.getByText('•••• 4242').waitFor()
  if (card === '•••• 4242') return
  await page.getByText('Ändern').click()
  await page.getByRole('dialog').getByText(card).click()
  await tap(page, 'Fertig')
}

const purchases = async () => {
  const { ledger } = await (await fetch(`${address}desk/state`)).json()
  return (ledger as { purchase: string }[]).map(({ purchase }) => purchase)
}

const success = 'Deine neuen Punkte sind da'
const lookAgain = (page: Page) => tap(page, 'Erneut versuchen')

interface Case {
  card?: string
  /** The words of the last button. */
  pay?: string
  /** Before the last tap. */
  before?: (page: Page) => unknown
  /** After it. */
  after?: (page: Page) => unknown
  told?: string
  charges?: number
}

async function inWallet(page: Page, answer: string) {
  const wallet = page.getByRole('dialog', { name: 'Google Pay', exact: true })
  // Once more, where the last tap was long ago.
  const more = page.getByRole('dialog', { name: 'Bezahlen mit Google Pay' }).getByRole('button', { name: 'Weiter' })
  await wallet.or(more).first().waitFor()
  if (await more.isVisible()) await tap(page, 'Weiter')
  await wallet.waitFor()
  await tap(page, answer)
}

const bank = async (page: Page, answer: string) => {
  const question = await page.context().waitForEvent('page')
  await question.getByRole('button', { name: answer }).click()
  await question.getByText('Vielen Dank').waitFor()
}

/** A call that waits for the test. */
let held: Promise<Route>

// Whatever breaks off, each purchase is charged once at most, and the member knows how it stands.
const cases: Record<string, Case> = {
  'the answer that the payment is made gets lost': {
    before: () => desk('lose-next-answer?of=payment-service/payments'),
    after: lookAgain,
  },
  'the answer that it is charged gets lost': { before: () => desk('lose-next-answer?of=/charge') },
  'the charge never reaches the back end': {
    before: () => desk('fail-next-call?of=/charge'),
    async after(page) {
      await skipMinute(page)
      await lookAgain(page)
    },
  },
  'the gateway stops waiting for the charge, which is made after that': {
    before: () => desk('late-next-call?of=/charge'),
  },
  'two quick taps': {
    after: (page) =>
      button(page, 'Punkte kaufen')
        .click({ timeout: 300 })
        .catch(() => undefined),
  },
  'the network goes before it is known what has become of the charge': {
    async after(page) {
      await page.waitForResponse(/\/charge$/)
      await desk('network/none')
      await page.waitForTimeout(5000)
      await desk('network/good')
    },
  },
  'the way back at the worst moment, and another look': {
    async after(page) {
      await page.getByText('deine Zahlung läuft').waitFor()
      await page.goBack()
      const look = button(page, 'Nachsehen')
      await look.or(page.getByText(success)).first().waitFor()
      if (await look.isVisible()) await tap(page, 'Nachsehen')
    },
  },
  'another window opens while the charge is on its way': {
    async before(page) {
      let hold = (_: Route) => {}
      held = new Promise((resolve) => {
        hold = resolve
      })
      await page.route(/\/charge$/, (route) => hold(route))
    },
    async after(page) {
      const charge = await held
      const other = await page.context().newPage()
      await other.goto('http://ruvo.localhost/')
      await other.getByText('deine Zahlung läuft').waitFor()
      await charge.continue()
      await other.getByText(success).waitFor()
    },
  },
  'Google Pay, which he closes first': {
    card: 'Google Pay',
    pay: 'Mit Google Pay kaufen',
    async after(page) {
      await inWallet(page, 'Abbrechen')
      await tap(page, 'Zahlungsmethode ändern')
      await page.getByRole('dialog').getByText('Google Pay').click()
      await tap(page, 'Fertig')
      await inWallet(page, 'Bezahlen')
    },
  },
  'Google Pay, which he closes for good': {
    card: 'Google Pay',
    pay: 'Mit Google Pay kaufen',
    async after(page) {
      await inWallet(page, 'Abbrechen')
      await page.getByText('Zahlungsfehler').waitFor()
      await rested(page)
      await page.goBack()
    },
    told: 'Es wurde nichts gekauft',
    charges: 0,
  },
  'Google Pay, which needs another tap, as the network is slower than the browser’s patience': {
    card: 'Google Pay',
    pay: 'Mit Google Pay kaufen',
    async after(page) {
      await inWallet(page, 'Abbrechen')
      await page.route(/payments\?transactionId/, async (route) => {
        await new Promise((resolve) => setTimeout(resolve, 6000))
        await route.continue()
      })
      await tap(page, 'Zahlungsmethode ändern')
      await page.getByRole('dialog').getByText('Google Pay').click()
      const late = page.waitForResponse(/payments\?transactionId/)
      await tap(page, 'Fertig')
      await late
      // To the browser, each look that a test takes at the page is a tap.
      await new Promise((resolve) => setTimeout(resolve, 2000))
      await inWallet(page, 'Bezahlen')
    },
  },
  'Google Pay, when nobody can say at first whether it has paid': {
    card: 'Google Pay',
    pay: 'Mit Google Pay kaufen',
    before: () => desk('lose-next-answer?of=/charge'),
    async after(page) {
      const questions = /payments\?transactionId/
      let isCharged = false
      page.on('request', (request) => {
        isCharged ||= /\/charge$/.test(request.url())
      })
      // The app asks at once.
      await page.route(questions, (route) => (isCharged ? route.abort() : route.continue()))
      await inWallet(page, 'Bezahlen')
      await skipMinute(page)
      await button(page, 'Erneut versuchen').waitFor()
      await page.unroute(questions)
      await lookAgain(page)
    },
  },
  'the bank asks, and he says yes': { card: '•••• 3220', after: (page) => bank(page, 'Ja') },
  'the bank asks, and he says no': {
    card: '•••• 3220',
    after: (page) => bank(page, 'Nein'),
    told: 'Authentifizierungsfehler',
    charges: 0,
  },
  'the card has expired, and says so before he pays': {
    card: '•••• 4444',
    before: (page) => page.getByText('Deine Karte ist abgelaufen').waitFor(),
    told: 'Zahlungsfehler',
    charges: 0,
  },
  'the card is refused, twice, and he takes another': {
    card: '•••• 0002',
    async after(page) {
      for (const card of ['•••• 0002', '•••• 4242']) {
        await page.getByText('nicht genug Geld').waitFor()
        await tap(page, 'Zahlungsmethode ändern')
        await page.getByRole('dialog').getByText(card).click()
        const charged = page.waitForRequest(/\/charge$/)
        await tap(page, 'Fertig')
        await charged
      }
    },
  },
}

test.each(Object.entries(cases))(
  '%s',
  async (_, { card, pay = 'Punkte kaufen', before, after, told = success, charges = 1 }) => {
    const page = await phone.loggedIn()
    await choosePoints(page, card)
    await before?.(page)
    const known = await purchases()
    await rested(page)
    const done = after && Promise.resolve().then(() => after(page))
    await button(page, pay).last().click()
    await done
    await page.getByText(told).waitFor()
    const all = await purchases()
    expect(all.length - known.length).toBe(charges)
    expect(new Set(all).size).toBe(all.length)
  },
)

test.each([
  ['while the bank asks', '•••• 3220', 'payments.bank'],
  ['before it is decided', '•••• 4242', ''],
])('killed %s, the app says at its next start what has become of the payment', async (_, card, asks) => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  const known = (await purchases()).length
  await choosePoints(page, card)
  const question = asks ? page.context().waitForEvent('page') : undefined
  const charged = page.waitForResponse(/\/charge$/)
  await tap(page, 'Punkte kaufen')
  await charged
  const bankPage = (await question)?.url()
  kill()
  if (bankPage) await fetch(`${bankPage.replace('http://ruvo.localhost/', address)}/yes`, { method: 'POST' })
  const again = await phoneOfErika.open()
  await again.page.getByText(success).waitFor()
  expect((await purchases()).length - known).toBe(1)
  again.kill()
})

test('killed before the back end has charged him, the app looks for it at its next start, and tells it once it is', async () => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  const known = (await purchases()).length
  await choosePoints(page)
  const charge = await holdBack(page, /\/charge$/)
  await tap(page, 'Punkte kaufen')
  await charge.sent
  kill()
  const again = await phoneOfErika.open()
  await again.page.getByText('Wir sehen nach').waitFor()
  await charge.arrive()
  await again.page.getByText(success).waitFor()
  expect((await purchases()).length - known).toBe(1)
  again.kill()
})

const number = '4000000000003220'
/** Into the open form, whose last field sends it. */
async function typeCard(page: Page) {
  for (const text of [number, '1230', '123', 'Erika Mustermann', 'Köln', 'Lindenallee', '12', '50667']) {
    await page.keyboard.type(text)
    await page.keyboard.press('Enter')
  }
}

test('a card is added once and removed for good, though the answers get lost', async () => {
  const page = await phone.loggedIn()
  await page.goto('http://ruvo.localhost/payment-methods')
  const cards = page.locator('button[name=payment_methods_item_tap]', { hasText: '•••• 3220' })
  await cards.waitFor()
  await tap(page, 'Hinzufügen')
  await page.getByText('Debit-/Kreditkarte').click()
  await tap(page, 'Hinzufügen')
  await page.getByLabel('Kartennummer').click()
  await desk('lose-next-answer?of=/payment-methods')
  await typeCard(page)
  await tap(page, 'Schließen')
  const question = page.context().waitForEvent('page')
  await tap(page, 'Hinzufügen')
  await (await question).getByRole('button', { name: 'Ja' }).click()
  await page.getByText('Visa •••• 3220 wurde hinzugefügt').waitFor()
  expect(await cards.count()).toBe(2)

  await tap(page, 'Fertig')
  await rested(page)
  await cards.first().click()
  await tap(page, 'Zahlungsmethode entfernen')
  await desk('lose-next-answer?of=/payment-methods')
  await tap(page, 'Entfernen')
  await page.getByText('Visa •••• 3220 wurde').waitFor()
  await expect.poll(() => cards.count()).toBe(1)
})

/** As who has no mouse. */
async function tabTo(page: Page, name: string) {
  const focused = () =>
    page.evaluate(() => {
      const element = document.activeElement as HTMLInputElement | null
      return element?.labels?.[0]?.textContent || element?.textContent || ''
    })
  for (let step = 0; step < 40 && (await focused()) !== name; step++) await page.keyboard.press('Tab')
  expect(await focused()).toBe(name)
}

test('a card is added by keyboard alone, and its number is nowhere but with the provider', async () => {
  const page = await phone.loggedIn()
  const seen: string[] = []
  page.on('console', (message) => seen.push(message.text()))
  page.on('request', (request) => {
    if (!new URL(request.url()).pathname.startsWith('/client/')) seen.push(`${request.url()} ${request.postData()}`)
  })
  const press = async (name: string) => {
    await tabTo(page, name)
    await rested(page)
    await page.keyboard.press('Enter')
  }
  await page.goto('http://ruvo.localhost/payment-methods')
  await page.getByText('•••• 4242').waitFor()
  await press('Hinzufügen')
  await page.getByText('Debit-/Kreditkarte').waitFor()
  await tabTo(page, 'Debit-/Kreditkarte')
  await page.keyboard.press('Space')
  await press('Hinzufügen')
  await page.getByLabel('Kartennummer').waitFor()
  await tabTo(page, 'Kartennummer')
  const question = page.context().waitForEvent('page')
  await typeCard(page)
  await (await question).getByRole('button', { name: 'Ja' }).click()
  await page.getByText('Visa •••• 3220 wurde hinzugefügt').waitFor()
  expect(seen.some((text) => text.includes('providerMethodId'))).toBe(true)
  const all = [...seen, await stored(page)].join('\n').replaceAll(' ', '')
  expect(all.includes(number)).toBe(false)
})
