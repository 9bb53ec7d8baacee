import type { BrowserContext, Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, logIn, phones, showTab } from './phone'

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
  await page.route(/\/start-[^/]*\.js$/, async (route) => {
    await awake
    await route.continue()
  })
  await page.goto(address, { waitUntil: 'commit' })
  return { page, wake }
}

const fonts = (page: Page) =>
  page.locator('main nav button').evaluateAll((all) => all.map((one) => getComputedStyle(one).font))

test('home as it was stands there before the app does: a tap on the card opens it, and nobody else sees it', async () => {
  const first = await phone()
  await logIn(first)
  const kept = await (await first.waitForFunction(() => localStorage.getItem('LastScreen'))).jsonValue()
  const asItWas = await fonts(first)
  await first.close()

  const { page, wake } = await startSlowly(first.context())
  await page.getByText('2.480').waitFor()
  expect(await fonts(page)).toEqual(asItWas)
  await page.getByRole('button', { name: 'Karte' }).click()
  wake()
  await page.getByRole('dialog').getByText('Erika Mustermann').waitFor()

  await page.keyboard.press('Escape')
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Ausloggen' }).click()
  await page
    .getByLabel('E-Mail')
    .or(page.getByRole('button', { name: 'Einloggen' }))
    .first()
    .waitFor()
  expect(await page.evaluate(() => localStorage.getItem('LastScreen'))).toBeNull()
  // As if the app had been ended in the middle of the log-out.
  await page.evaluate((last) => localStorage.setItem('LastScreen', last!), kept)
  await page.close()
  const next = await startSlowly(first.context())
  await next.page.waitForFunction(() => !localStorage.getItem('LastScreen'))
  expect(await next.page.getByText('2.480').count()).toBe(0)
  next.wake()
  await next.page.getByRole('button', { name: 'Einloggen' }).waitFor()
})
