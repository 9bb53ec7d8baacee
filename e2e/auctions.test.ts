import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, logIn, phones, rested, tap } from './phone'

const phone = phones()

async function openRewards(page: Page) {
  await page.getByText('2.480').waitFor()
  const rewards = page.locator('[data-key=rewards]')
  await rewards.scrollIntoViewIfNeeded()
  await rewards.getByRole('button', { name: 'Alle: Prämien' }).click()
}

async function enterBid(page: Page, points: string) {
  await tap(page, 'Jetzt bieten')
  await page.getByLabel('Dein Gebot').fill(points)
  await tap(page, 'Fertig')
  await page.getByText('kaufst du den Artikel verbindlich').waitFor()
  await rested(page)
}

test('a member finds an auction from home, bids once with a double tap, and sees that another one bids higher', async () => {
  const page = await phone.loggedIn()
  await openRewards(page)
  await page.getByRole('tab', { name: 'Auktionen' }).click()
  await tap(page, /Espressomaschine/)

  const bids: unknown[] = []
  page.on('request', (request) => request.method() === 'POST' && bids.push(request.postDataJSON()))
  await enterBid(page, '1.200')
  await page.getByRole('button', { name: 'Gebot bestätigen' }).dblclick()
  await page.getByText('Dein Gebot ist gerade das höchste.').waitFor()
  expect(bids).toEqual([{ points: 1200 }])
  await rested(page)
  await page.getByText('Schließen').click()
  await page.getByText('Du wurdest überboten!').waitFor()
  await page.getByRole('article').getByText('1.250 Punkte').waitFor()
})

test('a bid whose answer gets lost counts as placed, since the auction has it', async () => {
  const page = await phone.loggedIn()
  await page.getByText('2.480').waitFor()
  await page.goto('/rewards/auctions/AUCTION_COAST')
  await desk('lose-next-answer?of=/bid')
  await enterBid(page, '2000')
  await tap(page, 'Gebot bestätigen')
  // On a busy machine, the next one may have been quicker than the look at it.
  await page
    .getByText(/Dein Gebot ist gerade das höchste\.|Du wurdest überboten/)
    .first()
    .waitFor()
})

test('without the auctions the rewards are there, and the auctions as soon as he tries again', async () => {
  const page = await phone()
  await page.route('**/me/available-auctions*', (route) => route.abort())
  await logIn(page)
  await openRewards(page)
  await page.getByRole('button', { name: /Wildblumen/ }).waitFor()
  await page.getByRole('tab', { name: 'Auktionen' }).click()
  const again = page.getByRole('button', { name: 'Erneut versuchen' })
  await again.waitFor()
  await page.unrouteAll()
  await again.click()
  await page.getByRole('button', { name: /Espressomaschine/ }).waitFor()
})
