import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, phones, rested, stored, tap, top } from './phone'
import { buyPoints, type Case } from './pointsPurchase'

const phone = phones()

const bank = async (page: Page, answer: string) => {
  const question = await page.context().waitForEvent('page')
  await question.getByRole('button', { name: answer }).click()
  await question.getByText('Vielen Dank').waitFor()
}

const cases: Record<string, Case> = {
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

test.each(Object.entries(cases))('%s', async (_, purchase) => buyPoints(await phone.loggedIn(), purchase))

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
    await top(page).getByRole('button', { name }).waitFor()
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
