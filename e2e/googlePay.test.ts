import type { Page } from 'playwright'
import { test } from 'vitest'
import { desk, phones, rested, skipMinute, tap } from './phone'
import { button, buyPoints, type Case, lookAgain } from './pointsPurchase'

const phone = phones()

async function inWallet(page: Page, answer: string) {
  const wallet = page.getByRole('dialog', { name: 'Google Pay', exact: true })
  // Once more, where the last tap was long ago.
  const more = page.getByRole('dialog', { name: 'Bezahlen mit Google Pay' }).getByRole('button', { name: 'Weiter' })
  await wallet.or(more).first().waitFor()
  if (await more.isVisible()) await tap(page, 'Weiter')
  await wallet.waitFor()
  await tap(page, answer)
}

const cases: Record<string, Case> = {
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
}

test.each(Object.entries(cases))('%s', async (_, purchase) => buyPoints(await phone.loggedIn(), purchase))
