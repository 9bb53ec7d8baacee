import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { type Case, carryOut, charges, forecourt, hurry, refuel, says } from './forecourt'
import { desk, phones, skipMinute, tap, top } from './phone'

forecourt()
const phone = phones()

/** With the answer. */
const loseNetwork = (page: Page) =>
  page.route(/init-pump/, async (route) => {
    await carryOut(route)
    await desk('network/none')
    await route.abort()
  })

async function paid() {
  const known = (await charges()).length
  await hurry()
  await expect.poll(async () => (await charges()).length).toBeGreaterThan(known)
}

const cases: Record<string, Case> = {
  'the answer that the pump is released gets lost': { before: () => desk('lose-next-answer?of=init-pump') },
  'his browser sends it again by itself': { before: () => desk('repeat-next-call?of=init-pump') },
  'the answer hangs, and the pump is free already': {
    async before(page) {
      await desk('pumps-run/1')
      await page.route(/init-pump/, carryOut)
    },
    async after(page) {
      const waits = top(page).getByText('Bitte nimm die Zapfpistole noch nicht ab')
      await waits.waitFor()
      await waits.waitFor({ state: 'hidden' })
      await hurry()
    },
  },
  'the gateway stops waiting, and the pump is released after that': {
    before: () => desk('late-next-call?of=init-pump'),
  },
  'the answer gets lost, and nobody can say what became of it': {
    async before(page) {
      // He comes back to it while it runs.
      await desk('pumps-run/0.2')
      await page.route(/statuses=/, (route) => route.abort())
      await desk('lose-next-answer?of=init-pump')
    },
    async after(page) {
      await skipMinute(page)
      await page.getByText('Vielleicht ist deine Zapfsäule schon freigegeben').waitFor()
      await page.unroute(/statuses=/)
      await tap(page, 'Schließen')
      await tap(page, /Tankvorgang/)
      await hurry()
    },
  },
  'the network is gone with the answer until all is paid': {
    before: loseNetwork,
    async after() {
      await paid()
      await desk('network/good')
    },
  },
  'the same for more than a minute: home shows it by itself': {
    before: loseNetwork,
    async after(page) {
      await paid()
      await skipMinute(page)
      await page.getByText('Vielleicht ist deine Zapfsäule schon freigegeben').waitFor()
      await tap(page, 'Schließen')
      await desk('network/good')
    },
  },
  'the same, and he comes to the pump again before that': {
    before: loseNetwork,
    async after(page) {
      await paid()
      await skipMinute(page)
      await page.getByText('Vielleicht ist deine Zapfsäule schon freigegeben').waitFor()
      await tap(page, 'Schließen')
      await page.route(/statuses=/, (route) => route.abort())
      await desk('network/good')
      await tap(page, /Nie mehr anstehen/)
      await page.unroute(/statuses=/)
    },
  },
  'the network is gone while the tank fills': {
    // Quicker, it could be full between two looks of a busy phone.
    before: () => desk('pumps-run/1'),
    async after(page) {
      await says(page, 'Tankvorgang läuft')
      await desk('network/none')
      await page.getByText('Du siehst den letzten bekannten Stand').waitFor()
      await desk('network/good')
      await hurry()
    },
  },
}

test.each(Object.entries(cases))('%s', async (_, one) => refuel(await phone.loggedIn(), one))

test('what he has just fuelled with another phone isn’t taken for what he begins now', async () => {
  const page = await phone.loggedIn()
  await page.goto('/transactions')
  await top(page).getByText('Einkauf').first().waitFor()
  await tap(page, 'Zurück')
  await refuel(await phone.loggedIn(), {})
  await page.route(/customer-transactions(\?(?!statuses)|$)/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 8000))
    await route.continue()
  })
  await refuel(page, { before: () => desk('late-next-call?of=init-pump') })
})
