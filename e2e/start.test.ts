import type { Page } from 'playwright'
import { afterEach, expect, test } from 'vitest'
import { address, desk, logIn, phones, showTab, stored } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

/** From a cold start to the points on home and to the card. */
async function homeAndCard(page: Page) {
  const began = performance.now()
  await page.reload({ waitUntil: 'commit' })
  await page.getByText('2.480').first().waitFor()
  const home = performance.now() - began
  await page.getByRole('button', { name: 'Karte', exact: true }).click()
  await page.getByText('Erika Mustermann').waitFor()
  return { home, card: performance.now() - began }
}

test('with a network that gives no answer, home and card show as quickly as with none', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('2.480').first().waitFor()
  const backEnds = /\/(b2c|ccms-api|ws\/rest|partners|pictures|outside)\//
  // Both are played in the same way: routing slows down all that the page loads.
  await page.route(backEnds, (route) => route.abort('internetdisconnected'))
  const none = await homeAndCard(page)
  await page.route(backEnds, () => new Promise(() => {}))
  const silent = await homeAndCard(page)
  // Whatever waited for an answer would take ten seconds or more.
  expect(silent.home).toBeLessThan(none.home + 8000)
  expect(silent.card).toBeLessThan(none.card + 8000)
})

test('an app that can no longer start says so, and starts anew when it is reset, with nothing left of the member', async () => {
  const page = await phone()
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  await page.addInitScript(() => {
    if (window.name !== 'broken') return
    history.replaceState = () => {
      throw new Error('broken')
    }
  })
  await page.evaluate(() => {
    window.name = 'broken'
  })
  await page.reload()
  await page.getByRole('button', { name: 'Erneut versuchen' }).click()
  await page.getByText('Die App konnte nicht gestartet werden.').waitFor()
  const before = await stored(page)
  await page.evaluate(() => {
    window.name = ''
  })
  await page.getByRole('button', { name: 'App zurücksetzen' }).click()
  await page.getByText('Cookies verwalten').waitFor()
  const sealed = before.split('\n').filter((line) => line.length > 40 && line.includes('\uFFFD'))
  const after = await stored(page)
  expect(sealed).not.toEqual([])
  expect(sealed.filter((line) => after.includes(line))).toEqual([])
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
})

test('in a browser that lets the page keep nothing, the member reads what the app needs', async () => {
  const page = await phone()
  await page.addInitScript(() => {
    const get = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError')
    }
    for (const store of ['localStorage', 'sessionStorage', 'indexedDB']) Object.defineProperty(window, store, { get })
  })
  await page.reload()
  await page.getByText('Ohne Cookies und Websitedaten').waitFor()
  await page.getByRole('button', { name: 'Erneut versuchen' }).waitFor()
})

test.each([
  ['a browser that opens its database only when asked again starts the app', 1, 'Cookies verwalten'],
  ['a browser that never opens its database has the member try again', 99, 'Die App konnte nicht gestartet werden.'],
])('%s', async (_, unanswered, shown) => {
  const page = await phone()
  await page.addInitScript((unanswered) => {
    const open = IDBFactory.prototype.open
    let asked = 0
    IDBFactory.prototype.open = function (name, version) {
      // Without its listeners, the request is never answered.
      if (name === 'vyr_device' && ++asked <= unanswered) return {} as IDBOpenDBRequest
      return open.call(this, name, version)
    }
  }, unanswered)
  await page.reload()
  await page.getByText(shown).waitFor()
})

test('where an iPhone’s database doesn’t come back, the app says that it can’t start', async () => {
  const page = await phone()
  await page.addInitScript(() => {
    const open = IDBFactory.prototype.open
    IDBFactory.prototype.open = function (name, version) {
      if (name !== 'vyr_instance') return open.call(this, name, version)
      // The one that is open already has a higher version: that fails as late as there.
      const request = open.call(this, 'vyr_device', 1)
      const value = new DOMException('Connection to Indexed Database server lost.', 'UnknownError')
      return Object.defineProperty(request, 'error', { value })
    }
  })
  await page.reload()
  await page.getByText('Die App konnte nicht gestartet werden.').waitFor()
})

const gone = { status: 404, body: 'Not found' }
const page = { contentType: 'text/html', body: '<!doctype html><script src="/assets/old.js"></script>' }

test.each([
  ['misses the first script', /assets\/index-[^/]*\.js$/, gone, 1],
  ['gets a page for the first script', /assets\/index-[^/]*\.js$/, page, 1],
  ['misses the styles', /assets\/index-[^/]*\.css$/, gone, 1],
  // The browser asks once more by itself.
  ['misses a later script', /assets\/start-[^/]*\.js$/, gone, 2],
])('an app that %s starts again by itself', async (_, file, answer, times) => {
  const page = await phone.loggedIn()
  await page.getByText('Hallo Erika').first().waitFor()
  await page.route(file, (route) => route.fulfill(answer), { times })
  await page.reload({ waitUntil: 'commit' })
  await page.waitForFunction(() => document.body && getComputedStyle(document.body).overflow === 'hidden')
  await showTab(page, 'Mehr')
  await page.getByText('Ausloggen').waitFor()
})

test('an app that was closed for maintenance while nobody used it says so, and opens on return when that is over', async () => {
  const page = await phone.loggedIn()
  await page.getByText('Hallo Erika').first().waitFor()
  const switchMaintenance = (mode: boolean) =>
    fetch(`${address}desk/remote-config`, { method: 'POST', body: JSON.stringify({ maintenance_mode: String(mode) }) })
  const app = page.url()
  await page.goto('about:blank')
  await switchMaintenance(true)
  await page.goto(app)
  await page.getByText('App-Wartung läuft').waitFor()
  await switchMaintenance(false)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('Hallo Erika').first().waitFor()
})

test('what finds its way into the page runs no script; a partner’s runs in a page apart', async () => {
  const page = await phone()
  const ran = await page.evaluate(() => {
    const script = document.createElement('script')
    script.textContent = 'document.title = "ran"'
    document.head.append(script)
    document.body.insertAdjacentHTML('beforeend', '<img src="data:," onerror="document.title = \'ran\'">')
    return new Promise((resolve) => setTimeout(() => resolve(document.title), 200))
  })
  expect(ran).toBe('Ruvo Extras')

  const ranIn = (sandbox: string | null) =>
    page.evaluate((sandbox) => {
      const frame = document.createElement('iframe')
      if (sandbox) frame.setAttribute('sandbox', sandbox)
      frame.src = '/scripted.html'
      const content = { html: '', scripts: ['parent.postMessage("ran", "*")'] }
      frame.onload = () => frame.contentWindow!.postMessage(content, '*')
      document.body.append(frame)
      return Promise.race([
        new Promise((resolve) => addEventListener('message', ({ data }) => data === 'ran' && resolve(data))),
        // A full machine takes its time to open the frame.
        new Promise((resolve) => setTimeout(() => resolve('refused'), sandbox ? 20_000 : 1000)),
      ])
    }, sandbox)
  expect(await ranIn('allow-scripts')).toBe('ran')
  expect(await ranIn(null)).toBe('refused')
})
