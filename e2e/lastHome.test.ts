import type { BrowserContext, Page, Route } from 'playwright'
import { expect, test } from 'vitest'
import type { DeviceDatabase } from '../src/core/device/browser/deviceDatabase'
import { address, logIn, phones, rested, showTab } from './phone'

const phone = phones()

/** Starts the app, which comes to life only when the answer is called. What stands in its place shows to the test. */
async function startSlowly(context: BrowserContext) {
  const page = await context.newPage()
  await page.addInitScript(() => {
    const attach = Element.prototype.attachShadow
    Element.prototype.attachShadow = function (options) {
      return attach.call(this, { ...options, mode: 'open' })
    }
  })
  let wake = () => {}
  const awake = new Promise<void>((resolve) => {
    wake = resolve
  })
  await page.route(/\/(settings|start-[^/]*)\.js$/, async (route) => {
    await awake
    await route.continue()
  })
  await page.goto(address, { waitUntil: 'commit' })
  return { page, wake }
}

/** Home as it lies there for the next start, encrypted: what is given, or what the app has kept. */
const keptHome = (page: Page, given?: number[][]) =>
  page.evaluate(async (given) => {
    const { deviceDatabase } = globalThis as { deviceDatabase?: DeviceDatabase }
    const screens = (await deviceDatabase!.opened).transaction('keys', 'readwrite').objectStore('keys')
    const [nonce, data] = given?.map((part) => new Uint8Array(part)) ?? []
    if (nonce && data) screens.put({ nonce, data: data.buffer }, 'LastScreen')
    const reading = screens.get('LastScreen')
    await new Promise((resolve) => {
      reading.onsuccess = resolve
    })
    const kept: { nonce: Uint8Array; data: ArrayBuffer } | undefined = reading.result
    return kept && [[...kept.nonce], [...new Uint8Array(kept.data)]]
  }, given)

const fonts = (page: Page) =>
  page.locator('main nav button').evaluateAll((all) => all.map((one) => getComputedStyle(one).font))

test('home as it was stands there before the app does: what is tapped on it opens, and nobody else sees it', async () => {
  const first = await phone()
  await logIn(first)
  // Home may have come to rest before: it is kept anew, now with the points.
  await first.getByText('2.480').first().waitFor()
  const early = await keptHome(first)
  await showTab(first, 'Mehr')
  await showTab(first, 'Startseite')
  await expect.poll(() => keptHome(first)).not.toEqual(early)
  const kept = await keptHome(first)
  const asItWas = await fonts(first)
  await first.close()

  const second = await startSlowly(first.context())
  await second.page.getByText('2.480').first().waitFor()
  expect(await fonts(second.page)).toEqual(asItWas)
  await second.page.getByRole('button', { name: 'Karte', exact: true }).click()
  second.wake()
  await second.page.getByRole('dialog').getByText('Erika Mustermann').waitFor()

  await second.page.keyboard.press('Escape')
  await second.page.mouse.move(180, 400)
  await second.page.mouse.wheel(0, 600)
  await second.page.getByRole('button', { name: 'Reifencheck gratis' }).waitFor()
  const before = await keptHome(second.page)
  await showTab(second.page, 'Mehr')
  await showTab(second.page, 'Startseite')
  await expect.poll(() => keptHome(second.page)).not.toEqual(before)
  await second.page.close()

  const { page, wake } = await startSlowly(first.context())
  // Far down, where the app itself looks only once the member does.
  await page.getByRole('button', { name: 'Reifencheck gratis' }).click()
  wake()
  await page.getByText('Profiltiefe').waitFor()

  await page.goBack()
  await rested(page)
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page
    .getByLabel('E-Mail')
    .or(page.getByRole('button', { name: 'Einloggen' }))
    .first()
    .waitFor()
  expect(await keptHome(page)).toBeUndefined()
  // As if the app had been ended in the middle of the log-out.
  await keptHome(page, kept)
  await page.close()
  const next = await startSlowly(first.context())
  await expect.poll(() => keptHome(next.page)).toBeUndefined()
  expect(await next.page.getByText('2.480').count()).toBe(0)
  next.wake()
  await next.page.getByRole('button', { name: 'Einloggen' }).waitFor()
})

test.each([
  ['never comes', /assets\/start-[^/]*\.js$/, () => undefined],
  ['never says how the app is set up', /settings\.js$/, () => undefined],
  ['is gone for good', /assets\/start-[^/]*\.js$/, (route: Route) => route.fulfill({ status: 404 })],
])('over home as it was last, on which nothing happens, stands what to do when a file %s', async (_, file, answer) => {
  const page = await phone.loggedIn()
  await expect.poll(() => keptHome(page)).toBeDefined()
  let isMissing = true
  await page.route(file, (route) => (isMissing ? answer(route) : route.continue()))
  await page.reload({ waitUntil: 'commit' })
  // Half a minute later.
  await page.locator('#late').evaluate((late) => {
    for (const delay of late.getAnimations({ subtree: true })) delay.finish()
  })
  page.on('request', (request) => {
    isMissing &&= !request.isNavigationRequest()
  })
  const link = page.getByRole('link', { name: 'Neu laden' })
  await link.click()
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').waitFor()
  expect(await link.count()).toBe(0)
})
