import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, desk, phones, tap, top } from './phone'

const phone = phones()
const state = async () => (await fetch(`${address}desk/state`)).json()

interface Case {
  /** To the last button. */
  prepare: (page: Page) => Promise<unknown>
  button: string
  /** A part of the call's address. */
  call: string
  told: string | RegExp
  /** How often it has been done. */
  count: (page: Page) => Promise<number>
}

// The gateway has stopped waiting, and the back end goes on: the member is led to what has come of it, and has it once.
const order: Case = {
  async prepare(page) {
    await page.goto('/rewards/catalog/FLOWERS')
    for (const button of ['In den Warenkorb', 'Zum Warenkorb', 'Weiter', 'Bestellung abschließen'])
      await tap(page, button)
  },
  button: 'Bestellung aufgeben',
  call: 'redemptions?simulate=false',
  told: 'Vielen Dank!',
  count: async () => -(await state()).members[0].points / 300,
}
const cases: Record<string, Case> = {
  'an order': order,
  'an order that doesn’t name its price plans': {
    ...order,
    async prepare(page) {
      await page.route(/\/me\/orders\/\d+$/, async (route) => {
        const response = await route.fetch({ url: route.request().url().replace('http://ruvo.localhost/', address) })
        const answer = await response.json()
        const rewards = answer.rewards.map((reward: object) => ({ ...reward, pricePlanCode: undefined }))
        await route.fulfill({ response, json: { ...answer, rewards } })
      })
      await order.prepare(page)
    },
  },
  'a benefit': {
    async prepare(page) {
      await page.goto('/benefits')
      await top(page).getByRole('button', { name: 'Kaffee zum Tanken' }).click()
    },
    button: 'Auswählen (1)',
    call: 'chosen-benefits',
    told: 'Du hast den Vorteil ausgewählt',
    async count(page) {
      await page.goto('/benefits')
      return Number(
        (
          await top(page)
            .getByText(/\(\d\/3\)/)
            .innerText()
        ).match(/(\d)\/3/)![1],
      )
    },
  },
  'an invitation': {
    async prepare(page) {
      await page.goto('/invitations/invitations')
      await tap(page, 'Hinzufügen')
      await page.getByLabel('Vorname *').fill('Tina')
      await page.getByLabel('Nachname *').fill('Freund')
      await page.getByLabel('E-Mail *').fill('tina.freund@example.com')
    },
    button: 'Einladung senden',
    call: 'invitations',
    told: 'an tina.freund@example.com',
    count: async () => (await state()).sent.filter(({ to }: { to: string }) => to.startsWith('tina.freund')).length,
  },
  'a new card': {
    async prepare(page) {
      await page.goto('/payment-methods')
      await tap(page, 'Hinzufügen')
      await page.getByText('Debit-/Kreditkarte').click()
      await tap(page, 'Hinzufügen')
      await page.getByLabel('Kartennummer').click()
      for (const text of ['4567350000427977', '1230', '123', 'Erika Mustermann', 'Köln', 'Lindenallee', '12']) {
        await page.keyboard.type(text)
        await page.keyboard.press('Enter')
      }
      await page.keyboard.type('50667')
    },
    button: 'Hinzufügen',
    call: '/payment-methods',
    told: '•••• 7977 wurde',
    async count(page) {
      await page.goto('/payment-methods')
      await page.getByText('•••• 4242').waitFor()
      return page.getByText('•••• 7977').count()
    },
  },
}

test.each(Object.entries(cases))('%s', async (_, { prepare, button, call, told, count }) => {
  const page = await phone.loggedIn()
  const before = await count(page)
  await prepare(page)
  await desk(`late-next-call?of=${encodeURIComponent(call)}`)
  await tap(page, button)
  await page.getByText('Wir sehen nach').first().waitFor()
  await page.getByText(told).first().waitFor()
  await expect.poll(async () => (await count(page)) - before).toBe(1)
})
