import { type ChildProcess, spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { afterAll, expect, test } from 'vitest'
import { address, logIn, phones } from './phone'

const folder = mkdtempSync(join(tmpdir(), 'database-'))
const running = new Set<ChildProcess>()
afterAll(() => {
  for (const browser of running) kill(browser)
  rmSync(folder, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 })
})

/** The browser with all its processes, as when the phone's battery is taken out. */
function kill(browser: ChildProcess) {
  running.delete(browser)
  if (browser.pid) process.kill(-browser.pid, 'SIGKILL')
}

async function openBrowser() {
  const flags = ['--headless', '--no-sandbox', '--remote-debugging-port=0', `--user-data-dir=${folder}`, 'about:blank']
  const browser = spawn(process.env.CHROME!, flags, { detached: true, stdio: ['ignore', 'ignore', 'pipe'] })
  running.add(browser)
  const endpoint = await new Promise<string>((resolve) => {
    let said = ''
    browser.stderr.on('data', (data) => {
      said += data
      const found = /ws:\/\/\S+/.exec(said)
      if (found) resolve(found[0])
    })
  })
  const connection = await chromium.connectOverCDP(endpoint)
  const page = await connection.contexts()[0]!.newPage()
  return { browser, page }
}

test('killed in the middle of saves, all of a transaction is there or nothing of it', async () => {
  let last = -1
  for (const moment of [0, 200, 500]) {
    const { browser, page } = await openBrowser()
    await page.goto(`${address}e2e/database.html`)
    await page.waitForFunction('!!globalThis.left')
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
    kill(browser)
  }
  expect(last).toBeGreaterThan(0)
}, 90_000)

const openPhone = phones()

test('killed right after the log-in, the app still knows the member', async () => {
  const first = await openBrowser()
  await first.page.goto(address)
  await logIn(first.page)
  await first.page.getByText('Hallo Erika').first().waitFor()
  kill(first.browser)
  const { browser, page } = await openBrowser()
  await page.goto(address)
  await page.getByText('Hallo Erika').first().waitFor()
  kill(browser)
}, 60_000)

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
  const page = await openPhone()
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
