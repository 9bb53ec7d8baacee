import type { Page, Route } from 'playwright'
import { expect, test } from 'vitest'
import { fillLogin, openLogin, phones, rested } from './phone'

const phone = phones()

/** Longer than a page stands there to be read before the next one opens. */
const silence = 2500

/** What the back ends say; pictures come when they come. */
const calls = /\/(b2c|ccms-api|ws\/rest)\/(?!.*(attachments|files)\/)/

/**
 * How often a member waits for the network until he sees what he wants. All that the app asks for at once is one round,
 * answered together when nothing more comes: so the speed of the machine doesn't count.
 */
async function rounds(page: Page, act: () => Promise<unknown>, wanted: string | RegExp) {
  let held: Route[] = []
  let latest = Date.now()
  let isThere = false
  // A busy machine takes its time for the app's own files, too, and for what it does with them.
  const moves = () => {
    latest = Date.now()
  }
  page.on('request', moves).on('requestfinished', moves)
  // What was asked for before is none of this.
  while (Date.now() - latest < silence) await page.waitForTimeout(100)
  await page.route(calls, (route) => {
    if (isThere) return route.continue()
    held.push(route)
  })
  const there = Promise.all([act(), page.getByText(wanted).locator('visible=true').first().waitFor()]).then(() => {
    isThere = true
  })
  let count = 0
  while (!isThere) {
    await Promise.race([there, page.waitForTimeout(100)])
    if (isThere || !held.length || Date.now() - latest < silence) continue
    count++
    for (const route of held) route.continue()
    held = []
  }
  for (const route of held) route.continue()
  page.off('request', moves).off('requestfinished', moves)
  await page.unroute(calls)
  return count
}

/** A call that is held back for long isn't asked again. */
const waitForGood = (page: Page) =>
  page.evaluate(() => {
    const { setTimeout } = window
    const patient = (act: () => void, wait = 0) => setTimeout(act, wait < 5000 ? wait : wait * 100)
    Object.assign(window, { setTimeout: patient })
  })

test('with poor reception, a member waits for few answers one after the other', async () => {
  const page = await phone()
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 50.8871, longitude: 7.0603, accuracy: 10 })
  await waitForGood(page)
  await openLogin(page)
  // Whether there is an account, the session, whose it is, and what home shows.
  const enter = () => fillLogin(page, 'erika.mustermann@example.com', 'Ruvo-Extras-1')
  expect(await rounds(page, enter, '2 Cookies')).toBeLessThanOrEqual(4)

  // Home knows the station already: its details come beside the search.
  await page.getByText('Ruvo Köln-Porz').first().waitFor()
  await rested(page)
  const refuel = () => page.getByRole('button', { name: /Nie mehr anstehen/ }).click()
  expect(await rounds(page, refuel, /Wische, um deine Zapfsäule/)).toBe(1)
})
