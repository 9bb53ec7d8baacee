import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, logIn, openLogin, phones, rested, showTab } from './phone'

const phone = phones()
const top = (page: Page) => page.locator(':not([inert]) > main')

test('loaded anew, the app shows the member the page that he had before him, and the way back from there', async () => {
  const page = await phone()
  await logIn(page)
  await showTab(page, 'Coupons')
  await top(page).getByRole('button', { name: 'Premium-Wäsche' }).click()
  const coupon = top(page).getByText('Unterbodenwäsche')
  await coupon.waitFor()
  await page.reload()
  await coupon.waitFor()
  await page.goBack()
  await top(page).getByRole('tab', { name: 'Inaktiv' }).waitFor()
  await page.goBack()
  await top(page).getByRole('heading', { name: 'Hallo Erika' }).waitFor()
})

test('loaded anew, the app lets a guest go on looking around', async () => {
  const page = await phone()
  await openLogin(page)
  await rested(page)
  await page.goto(address)
  await page.getByRole('button', { name: 'Nächste Ruvo Station' }).click()
  await rested(page)
  await top(page).getByRole('button', { name: 'Zurück' }).click()
  await showTab(page, 'Mehr')
  await page.reload()
  await top(page).getByText('Einloggen oder registrieren').waitFor()
})

test('whoever loads the app anew right after a page has closed gets it, however slow the network is', async () => {
  const page = await phone.loggedIn()
  await showTab(page, 'Coupons')
  await rested(page)
  await showTab(page, 'Startseite')
  await page.route('/', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    await route.continue()
  })
  await page.reload()
})

test('where the map has gone with the last release, the app comes in its new version, on the page that wants it', async () => {
  const page = await phone.loggedIn()
  await page.goto('/')
  const find = page.getByRole('button', { name: 'Tankstelle in der Nähe finden' })
  await find.waitFor()
  let isNew = false
  await page.route('**/assets/stationMap-*.js', (route) => (isNew ? route.continue() : route.fulfill({ status: 404 })))
  page.on('request', (request) => {
    isNew ||= request.isNavigationRequest()
  })
  await find.click()
  await page.getByRole('region', { name: 'Karte' }).waitFor()
  expect(isNew).toBe(true)
})

test('open since before the last release, whose files have gone, the app comes in its new version', async () => {
  const page = await phone()
  await logIn(page)
  const settings = top(page).getByRole('button', { name: 'Einstellungen' })
  await showTab(page, 'Mehr')
  await settings.waitFor()
  let isNew = false
  await page.route('**/assets/*.js', (route) =>
    isNew ? route.continue() : route.fulfill({ contentType: 'text/html', body: '<p>No such file</p>' }),
  )
  page.on('request', (request) => {
    isNew ||= request.isNavigationRequest()
  })
  const loaded = page.waitForEvent('load')
  await settings.click()
  await loaded
  await showTab(page, 'Mehr')
  await settings.click()
  await top(page).getByRole('switch', { name: 'Neuigkeiten' }).waitFor()
})
