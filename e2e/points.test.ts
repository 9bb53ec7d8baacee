import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { booked } from './orders'
import { desk, holdBack, phones, rested, tap } from './phone'

const phone = phones()

/** 100 points to Max: all but the last tap. */
async function prepareTransfer(page: Page) {
  await page.goto('http://ruvo.localhost/points')
  await tap(page, 'Punkte übertragen')
  await rested(page)
  await page.locator('button[name=points_operation_value_stepper_plus]').click()
  await page.getByLabel('Mitgliedskartennummer').fill('1234')
  await tap(page, 'Weiter')
  await page.getByText('Zu dieser Nummer gehört keine Karte').waitFor()
  await page.goBack()
  await page.getByLabel('Mitgliedskartennummer').fill('7046000012100240')
  await tap(page, 'Weiter')
  await tap(page, 'Weiter')
}

test('points go to another member once, and the balance shows it at once, also when the answer was lost', async () => {
  const page = await phone.loggedIn()
  await page.getByText('2.480').waitFor()
  await prepareTransfer(page)
  await tap(page, 'Punkte übertragen')
  await page.getByText('100 Punkte an Kartennummer 7046000012100240').waitFor()
  await tap(page, 'Fertig')
  await page.getByText('2.380').waitFor()
  expect(await page.getByText('2.480').count()).toBe(0)

  await prepareTransfer(page)
  // It is booked only after he has read it.
  await desk(`late-next-call?of=${encodeURIComponent('transfers?simulate=false')}`)
  await tap(page, 'Punkte übertragen')
  await page.getByText('kann schon gebucht sein').waitFor()
  await tap(page, 'Schließen')
  await page.getByRole('heading', { name: 'Hallo Erika' }).waitFor()
  await page.getByText('2.280').waitFor()
})

test('killed before he learnt whether his points have gone, the app says at its next start where to look', async () => {
  const phoneOfErika = await phone.mortal()
  const { page, kill } = await phoneOfErika.open()
  await page.clock.setSystemTime(Date.now() - 30 * 3_600_000)
  await prepareTransfer(page)
  const transfer = await holdBack(page, /transfers\?simulate=false/)
  await tap(page, 'Punkte übertragen')
  await transfer.sent
  kill()
  const again = await phoneOfErika.open()
  await again.page.getByText('kann schon gebucht sein').waitFor()
  await again.page.waitForLoadState('networkidle')
  await transfer.arrive()
  await tap(again.page, 'Schließen')
  // With his bonus points.
  const total = (await booked()).points + 250
  await again.page.getByText(total.toLocaleString('de-DE')).waitFor({ timeout: 20_000 })
  again.kill()
})

test('when the browser sends a transfer again by itself, the member reads what has gone', async () => {
  const page = await phone.loggedIn()
  await prepareTransfer(page)
  await desk(`repeat-next-call?of=${encodeURIComponent('transfers?simulate=false')}`)
  await tap(page, 'Punkte übertragen')
  await page.getByText('um 200 Punkte').waitFor()
})

test('another window that starts meanwhile neither waits for what this one buys, nor warns of it', async () => {
  const page = await phone.loggedIn()
  await prepareTransfer(page)
  await desk(`hang-next-call?of=${encodeURIComponent('transfers?simulate=false')}`)
  const sent = page.waitForRequest(/transfers\?simulate=false/)
  await tap(page, 'Punkte übertragen')
  await sent
  const other = await page.context().newPage()
  await other.goto('http://ruvo.localhost/invitations/invitations')
  await other.getByText('Jonas Albrecht').waitFor()
  expect(await other.getByText('kann schon gebucht sein').count()).toBe(0)
})

test('when his session ends before he learns it, he reads it at the log-in', async () => {
  const page = await phone.loggedIn()
  await prepareTransfer(page)
  await page.route(/transfers\?simulate=false/, async (route) => {
    await desk('expire/session')
    await route.abort()
  })
  await tap(page, 'Punkte übertragen')
  await page.getByText('Willkommen zurück').waitFor()
  await page.getByText('kann schon gebucht sein').waitFor()
})
