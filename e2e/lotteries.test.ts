import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { desk, phones, rested, showTab, tap } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

const button = (page: Page, name: string) => page.locator(':not([inert]) > main').getByRole('button', { name })
const sheet = (page: Page) => page.getByRole('dialog')

test('a member agrees to the terms, scratches a card and sees what he has won, though the app ended meanwhile', async () => {
  const page = await phone.loggedIn('max.mustermann@example.com')
  await showTab(page, 'Gewinnspiele')
  await tap(page, /Rubbellos/)
  await tap(page, /Teilnahmebedingungen bestätigen/)
  await tap(page, 'Jetzt spielen')
  await page.locator('canvas').waitFor()

  const games: string[] = []
  page.on('request', (request) => request.url().includes('register-gamification') && games.push(request.url()))
  await page.reload()
  await tap(page, 'Jetzt spielen')
  // Once the sheet has come to rest.
  await page.locator('canvas').hover()
  const card = (await page.locator('canvas').boundingBox())!
  await page.mouse.move(card.x, card.y)
  await page.mouse.down()
  for (let y = 0; y < card.height; y += 20)
    for (const x of [0, card.width - 1, 0]) await page.mouse.move(card.x + x, card.y + y)
  await tap(page, 'Gewinn ansehen')
  await sheet(page).getByText('500 Punkte').waitFor()
  expect(games).toEqual([])
})

test('a wheel that gets no answer has not lost: it says why, and turns again', async () => {
  const page = await phone.loggedIn()
  await showTab(page, 'Gewinnspiele')
  await tap(page, /Glücksrad/)
  await tap(page, /Bezahlen & Spielen/)
  await button(page, 'Rad drehen')
    .or(sheet(page).getByRole('button', { name: 'Rad drehen' }))
    .first()
    .waitFor()
  await desk('network/none')
  await tap(page, 'Rad drehen')
  await sheet(page).getByText('Die Verbindung ist abgebrochen').waitFor()
  await desk('network/good')
  await tap(page, 'Erneut versuchen')
  await tap(page, 'Rad drehen')
  await sheet(page).getByText('Glückwunsch!').waitFor()
})

test('a game that costs can be paid for once it says what it costs', async () => {
  const page = await phone.loggedIn()
  await showTab(page, 'Gewinnspiele')
  let answer = () => {}
  const asked = new Promise<void>((resolve) => {
    page.route(/lotteries\/RUVO_M_WHEEL/, async (route) => {
      resolve()
      await new Promise<void>((go) => {
        answer = go
      })
      await route.continue()
    })
  })
  await tap(page, /Glücksrad/)
  await asked
  await page.getByRole('article').getByRole('heading', { name: 'Glücksrad' }).waitFor()
  await rested(page)
  expect(await button(page, 'Bezahlen & Spielen').count()).toBe(0)
  answer()
  await button(page, 'Bezahlen & Spielen').waitFor()
  await page.getByText('100 Punkte', { exact: true }).waitFor()
})

test('a wheel that the browser has turned twice says so, and all that was won', async () => {
  const page = await phone.loggedIn()
  await page.goto('/lotteries/RUVO_M_WHEEL')
  await tap(page, 'Bezahlen & Spielen')
  await desk('repeat-next-call?of=register-gamification')
  await tap(page, 'Rad drehen')
  await sheet(page)
    .getByText(/Glückwunsch!|Schade!/)
    .waitFor()
  await tap(page, 'Schließen')
  await sheet(page).getByText('2-mal gezählt und bezahlt. Du hast 500 Punkte gewonnen').waitFor()
})

test('a coupon joins a lottery once, also when the browser sends it twice', async () => {
  const page = await phone.loggedIn()
  await page.getByRole('heading', { name: 'Hallo Erika' }).waitFor()
  await page.goto('/lotteries/RUVO_Q_2027_1')
  await desk('repeat-next-call?of=register')
  for (const outcome of ['Du bist dabei', 'schon verbraucht']) {
    await tap(page, /Couponcode eingeben/)
    await page.getByLabel('Couponnummer').fill('290001002341')
    await tap(page, /Jetzt teilnehmen/)
    await sheet(page).getByText(outcome).waitFor()
    await tap(page, 'Schließen')
  }
})
