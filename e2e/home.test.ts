import { expect, test } from 'vitest'
import { logIn, phones, pullDown, rested, showTab } from './phone'

const phone = phones()

test('a second start shows the stored home without any answer', async () => {
  const page = await phone()
  await logIn(page)
  const points = page.getByText('2.480')
  const coupons = page.getByText('Verfügbare Coupons')
  await points.waitFor()
  await coupons.waitFor()

  // No call is ever answered.
  await page.route(/\/(b2c|ccms-api|ws)\//, () => undefined)
  await page.reload()
  for (const shown of [page.getByText('Hallo Erika'), points, coupons]) await shown.waitFor()
})

test('a section that fails leaves no trace, and the others as they are; pulled down, home has all of it', async () => {
  const page = await phone()
  const missing = ['**/me/coupons?*', '**/me/balances*']
  for (const calls of missing) await page.route(calls, (route) => route.abort())
  await logIn(page)
  await page.getByText('10-fach punkten').waitFor()
  await showTab(page, 'Mehr')
  await page.getByText('Zahlungsmethoden').waitFor()
  await showTab(page, 'Startseite')
  await page.getByText('- Punkte').first().waitFor()
  expect(await page.getByText('Verfügbare Coupons').count()).toBe(0)

  for (const calls of missing) await page.unroute(calls)
  await pullDown(page)
  await page.getByText('2.480').first().waitFor()
  await page.getByText('Verfügbare Coupons').waitFor()
})

test('what scrolls away on home goes under its header', async () => {
  const page = await phone.loggedIn()
  await page.locator('[data-key=external_offers]').getByText('Aktivieren').waitFor()
  const above = await page.evaluate(() => {
    const header = document.querySelector('[data-state=top] header')!
    const { bottom } = header.getBoundingClientRect()
    const liesAbove = (button: HTMLElement) => {
      button.style.scrollMarginTop = `${-button.offsetHeight / 2}px`
      button.scrollIntoView({ behavior: 'instant' })
      const { x, width } = button.getBoundingClientRect()
      return !header.contains(document.elementFromPoint(x + width / 2, bottom - 2))
    }
    const buttons = document.querySelectorAll<HTMLElement>('[data-key=home_screen] button')
    return [...buttons].filter(liesAbove).map((button) => button.outerHTML)
  })
  expect(above).toEqual([])
})

test('an offer taken up and a reward liked on home are so on the next phone too', async () => {
  const sections = async () => {
    const page = await phone()
    await logIn(page)
    const [offers, rewards] = [page.locator('[data-key=external_offers]'), page.locator('[data-key=rewards]')]
    await offers.scrollIntoViewIfNeeded()
    await offers.getByText('10-fach punkten').waitFor()
    return { offers, rewards, liked: rewards.getByRole('button', { name: 'Wunschliste', pressed: true }) }
  }
  const { offers, rewards, liked } = await sections()
  await offers.getByRole('button', { name: 'Aktivieren' }).click()
  await offers.getByText('Aktiviert').first().waitFor()
  await rewards.scrollIntoViewIfNeeded()
  await liked.waitFor()
  await rewards.getByRole('button', { name: 'Wunschliste', pressed: false }).first().click()
  await expect.poll(() => liked.count()).toBe(2)

  const next = await sections()
  expect(await next.offers.getByRole('button', { name: 'Aktivieren' }).count()).toBe(0)
  await next.rewards.scrollIntoViewIfNeeded()
  await expect.poll(() => next.liked.count()).toBe(2)
})

test('the way back leads from another tab home, which is as the member left it', async () => {
  const page = await phone()
  await logIn(page)
  const greeting = page.getByRole('heading', { name: 'Hallo Erika' })
  await greeting.waitFor()
  await showTab(page, 'Mehr')
  await page.getByRole('button', { name: 'Nachrichten 2' }).last().waitFor()
  await expect.poll(() => page.evaluate(() => history.state.depth)).toBe(1)
  await page.goBack()
  await greeting.waitFor()
  await expect.poll(() => page.evaluate(() => history.state.depth)).toBe(0)
})

test('a guest finds the stations, and is asked in where it takes an account', async () => {
  const page = await phone()
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('button', { name: 'Überspringen' }).click()
  await page.getByRole('button', { name: 'Station' }).click()
  await page.getByRole('heading', { name: 'Tankstellenfinder' }).waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Zurück' }).click()
  await page.getByText('Alle Tankstellen ansehen').waitFor()
  await page.getByRole('button', { name: 'Karte', exact: true }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Einloggen' }).waitFor()
})

test('home shows the latest bookings with one page of each history, however long that is', async () => {
  const page = await phone.loggedIn()
  const showHistory = async () => {
    const latest = page.locator('[data-key=home_transactions_item_ink_well_0]')
    await page.getByText('Hallo Erika').first().hover()
    while (!(await latest.isVisible())) {
      await page.mouse.wheel(0, 400)
      await page.waitForTimeout(100)
    }
    await page.waitForLoadState('networkidle')
  }
  await showHistory()
  // After a while all is asked for again.
  await page.addInitScript(() => {
    const now = Date.now
    Date.now = () => now() + 600_000
  })
  const asked: string[] = []
  page.on('request', (request) => {
    const { pathname, search } = new URL(request.url())
    if (/transactions$/.test(pathname) && !search.includes('statuses')) asked.push(pathname.split('/').at(-1)! + search)
  })
  await page.goto('/')
  await showHistory()
  await expect.poll(() => asked.toSorted()).toEqual(['customer-transactions', 'transactions'])
})
