import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { openBrowser } from './killable'
import { address, logIn, phones } from './phone'

const folder = mkdtempSync(join(tmpdir(), 'database-'))
afterAll(() => rmSync(folder, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 }))

async function openDatabase() {
  const browser = await openBrowser(folder)
  await browser.page.goto(`${address}e2e/database.html`)
  await browser.page.waitForFunction('!!globalThis.left')
  return browser
}

test('killed in the middle of saves, all of a transaction is there or nothing of it', async () => {
  let last = -1
  for (const moment of [0, 200, 500]) {
    const { page, kill } = await openDatabase()
    const { versions, notes, total } = await page.evaluate<{
      versions: number[]
      notes: number
      total: { notes: number; version: number } | null
    }>('left()')
    expect(versions).toEqual(total ? [total.version] : [])
    expect(notes).toBe(total?.notes ?? 0)
    expect(total?.version ?? 0).toBeGreaterThanOrEqual(last)
    last = total?.version ?? 0
    page.evaluate('saveForever()').catch(() => undefined)
    await page.waitForFunction('!!globalThis.saved')
    await new Promise((resolve) => setTimeout(resolve, moment + Math.random() * 100))
    kill()
  }
  expect(last).toBeGreaterThan(0)
})

const openPhone = phones()

test('killed right after the log-in, the app still knows the member', async () => {
  const first = await openBrowser(folder)
  await first.page.goto(address)
  await logIn(first.page)
  await first.page.getByText('Hallo Erika').first().waitFor()
  first.kill()
  const { page, kill } = await openBrowser(folder)
  await page.goto(address)
  await page.getByText('Hallo Erika').first().waitFor()
  kill()
})

test('when the system has taken the cache away, the member is still logged in and sees his coupons', async () => {
  const page = await openPhone()
  await logIn(page)
  await page.getByRole('button', { name: '2 Cookies' }).waitFor()
  await page.goto(`${address}settings.js`)
  await page.evaluate(
    () => new Promise((resolve) => Object.assign(indexedDB.deleteDatabase('vyr_instance'), { onsuccess: resolve })),
  )
  await page.goto(address)
  await page.getByRole('button', { name: '2 Cookies' }).waitFor()
})

test('on a full disk a list that has no room is there until the app ends, and what was stored stays readable', async () => {
  // On a phone of its own: where the app has written, the browser goes by the room that it found then.
  const page = await (await openPhone()).context().browser()!.newPage()
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Storage.overrideQuotaForOrigin', { origin: new URL(address).origin, quotaSize: 2_000_000 })
  await page.goto(`${address}e2e/database.html`)
  await page.waitForFunction('!!globalThis.save')
  await page.evaluate('save(10)')
  await page.evaluate('save(9000)')
  expect(await page.evaluate('left()')).toMatchObject({ notes: 9000 })
  await page.reload()
  await page.waitForFunction('!!globalThis.left')
  expect(await page.evaluate('left()')).toMatchObject({ notes: 10 })
})
