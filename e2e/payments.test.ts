import type { Route } from 'playwright'
import { test } from 'vitest'
import { carryOut } from './forecourt'
import { address, desk, phones, skipMinute, tap } from './phone'
import { button, buyPoints, type Case, lookAgain, success } from './pointsPurchase'

const phone = phones()

/** A call that waits for the test. */
let held: Promise<Route>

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
    async before(page) {
      await page.route(/\/charge$/, async (route) => {
        const response = await route.fetch({ url: route.request().url().replace('http://ruvo.localhost/', address) })
        // However busy the phone is, it hears nothing more.
        await desk('network/none')
        await route.fulfill({ response })
      })
    },
    async after(page) {
      await page.getByText('Du siehst den letzten bekannten Stand').waitFor()
      await desk('network/good')
    },
  },
  'his session ends before it is known what has become of the charge': {
    async before(page) {
      await page.route(/\/charge$/, async (route) => {
        await carryOut(route)
        // By then it has gone through.
        await page.waitForTimeout(2000)
        await desk('expire/session')
        await route.abort()
      })
    },
    told: 'Das kann schon gebucht sein',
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
}

test.each(Object.entries(cases))('%s', async (_, purchase) => buyPoints(await phone.loggedIn(), purchase))
