import { cpSync, existsSync, mkdirSync, mkdtempSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { mkdir } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright'
import { type PreviewServer, preview } from 'vite'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { sandbox } from '../sandbox/plugin'
import { Store } from '../sandbox/store'
import { killAll, openBrowser } from './killable'

/** Where the built app and its back ends answer. */
export let address = ''

const erika = 'erika.mustermann@example.com'
const kind = { viewport: { width: 390, height: 844 }, locale: 'de-DE', hasTouch: true }

/**
 * Where phones that are logged in already find the app: under one name in all test files, so that a browser profile
 * made by one of them serves in each.
 */
const baseURL = 'http://ruvo.localhost/'
/** The profiles of this run, each with the sessions that it believes in. */
const profiles = 'out/phones'

/** The app with back ends of its own, for all tests of a file. */
export function servesApp(store = new Store()) {
  let server: PreviewServer
  beforeAll(async () => {
    server = await preview({
      configFile: false,
      plugins: [sandbox(store)],
      build: { outDir: 'out/e2e' },
      preview: { port: 4300 },
      logLevel: 'warn',
    })
    address = server.resolvedUrls!.local[0]!
  })
  afterAll(() => server.close())
}

/**
 * One browser a file, with back ends of its own; each phone that it opens is a new one. `loggedIn` gives one on which the
 * member has logged in and seen home before, for tests whose matter is something else. Their pages have addresses of
 * their own: open them by path, as in `page.goto('/points')`. To lose an answer there, tell the desk.
 */
export function phones() {
  let browser: Browser
  const store = new Store()
  /** By their profiles. */
  const inUse = new Map<string, BrowserContext>()
  const copies: string[] = []
  servesApp(store)
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: process.env.CHROME })
  })
  afterAll(() => browser.close())

  afterEach(async ({ task }) => {
    const contexts = [...browser.contexts(), ...inUse.values()]
    // What a member would see then says more than the line that waited.
    if (task.result?.state === 'fail')
      for (const page of contexts.flatMap((context) => context.pages())) {
        const seen = await page.locator('body').innerText({ timeout: 1000 }).catch(String)
        console.log(`${task.name}: ${page.url()} showed\n${seen.slice(0, 1000)}`)
      }
    // What a test has put between the app and its back ends may still be at work. Without it, a call that it holds back
    // would go out after all, and release a pump.
    for (const context of contexts) {
      await context.setOffline(true).catch(() => undefined)
      for (const routed of [context, ...context.pages()])
        await routed.unrouteAll({ behavior: 'ignoreErrors' }).catch(() => undefined)
    }
    // A phone that goes on asking would end the session of the next one with the same member.
    await Promise.all(contexts.map((context) => context.close()))
    killAll()
    for (const profile of [...inUse.keys(), ...copies])
      rmSync(profile, { recursive: true, force: true, maxRetries: 9, retryDelay: 100 })
    inUse.clear()
    copies.length = 0
  })

  const start = async (page: Page, at: string) => {
    page.setDefaultTimeout(60_000)
    await page.context().addInitScript(tapCalmly)
    await page.goto(at)
    return page
  }
  const rules = () => `MAP ruvo.localhost ${new URL(address).host.replace('localhost', '127.0.0.1')}`
  const take = (profile: string) =>
    chromium.launchPersistentContext(profile, {
      ...kind,
      baseURL,
      executablePath: process.env.CHROME,
      args: [`--host-resolver-rules=${rules()}`],
    })

  /** The first file that wants this member logs him in; the others wait for it. */
  const prepare = async (email: string) => {
    const made = join(profiles, email)
    const sessions = join(made, 'sessions.json')
    mkdirSync(profiles, { recursive: true })
    const isFirst = await mkdir(made).then(
      () => true,
      () => false,
    )
    if (isFirst) {
      const context = await take(join(made, 'profile'))
      const page = await start(context.pages()[0]!, baseURL)
      await logIn(page, email)
      await page.getByText('Hallo ').waitFor()
      await context.close()
      writeFileSync(`${sessions}.new`, JSON.stringify(store.sessions))
      renameSync(`${sessions}.new`, sessions)
    }
    await expect.poll(() => existsSync(sessions), { timeout: 60_000 }).toBe(true)
    store.adopt(JSON.parse(readFileSync(sessions, 'utf8')))
    return join(made, 'profile')
  }
  const profileOf = async (email = erika) => {
    const copy = mkdtempSync(join(tmpdir(), 'phone-'))
    cpSync(await prepare(email), copy, { recursive: true })
    return copy
  }
  const loggedIn = async (email?: string) => {
    const copy = await profileOf(email)
    const context = await take(copy)
    inUse.set(copy, context)
    return start(context.pages()[0]!, baseURL)
  }
  /** The same, for a test that kills the app: `open` starts it, again and again. */
  const mortal = async (email?: string) => {
    const copy = await profileOf(email)
    copies.push(copy)
    const open = async () => {
      const browser = await openBrowser(copy, [`--host-resolver-rules=${rules()}`, '--lang=de-DE'])
      await browser.page.setViewportSize(kind.viewport)
      await start(browser.page, baseURL)
      return browser
    }
    return { open }
  }
  const fresh = async () => start(await (await browser.newContext(kind)).newPage(), address)
  return Object.assign(fresh, { loggedIn, mortal })
}

/** From the welcome, which asks more of who is new. */
export async function openLogin(page: Page) {
  const question = page.getByRole('switch', { name: 'Mit diesen Technologien' })
  const skip = page.getByRole('button', { name: 'Überspringen' })
  // Home has further ones for guests, which come later.
  const choice = page.getByRole('button', { name: 'Einloggen' }).first()
  await question.or(skip).or(choice).first().waitFor()
  if (await question.isVisible()) await page.getByRole('button', { name: 'Weiter' }).click()
  await skip.or(choice).first().waitFor()
  if (await skip.isVisible()) await skip.click()
  await choice.click()
  await page.getByRole('button', { name: 'E-Mail' }).click()
}

export async function logIn(page: Page, email = erika, password = 'Ruvo-Extras-1') {
  await openLogin(page)
  await fillLogin(page, email, password)
}

/** From the page that asks for the address. */
export async function fillLogin(page: Page, email: string, password: string) {
  await page.getByLabel('E-Mail').fill(email)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByLabel('Passwort', { exact: true }).fill(password)
  await rested(page)
  await page.getByRole('button', { name: 'Einloggen' }).click()
}

/** In the platform's own edition, which asks for the address and the password together. */
export async function logInToPlatform(page: Page, email = erika, password = 'Ruvo-Extras-1') {
  await enterPlatform(page)
  await tap(page, 'Einloggen')
  await tap(page, 'E-Mail')
  await page.getByLabel('E-Mail').fill(email)
  await page.getByLabel('Passwort').fill(password)
  await rested(page)
  // The way in has the same words, and a moment longer to go.
  await top(page).getByRole('button', { name: 'Einloggen' }).click()
}

/** What a new phone is asked first there. */
export async function enterPlatform(page: Page) {
  await tap(page, 'Speichern')
  await tap(page, 'Überspringen')
}

/**
 * A test taps faster than any member could: the app would take its next tap for the second one of a double tap. So that one
 * waits until the last has had its effect.
 */
function tapCalmly() {
  let waiting = 0
  let last = Promise.resolve()
  const isResting = () => !!document.querySelector('[data-resting]')
  const wait = async (target: EventTarget) => {
    while (isResting()) await new Promise(requestAnimationFrame)
    target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, composed: true }))
    if (!--waiting) document.documentElement.removeAttribute('data-tapped')
  }
  const listen = (event: MouseEvent) => {
    const isTap = event.isTrusted && event.detail === 1 && (event.target as Element).closest('button, a')
    if (!isTap || (!waiting && !isResting())) return
    event.preventDefault()
    event.stopImmediatePropagation()
    waiting++
    document.documentElement.setAttribute('data-tapped', '')
    last = last.then(() => wait(event.target!))
  }
  window.addEventListener('click', listen, true)
}

/** The app takes the next tap, and the page that the last one has asked for lies alone. */
export function isCalm() {
  if (document.querySelector('[data-resting], [data-tapped], [data-leaving], #app > [aria-busy]')) return false
  const covered = [...document.querySelectorAll('[data-state=covered]')]
  return covered.every((page) => getComputedStyle(page).visibility === 'hidden')
}

/**
 * The same for keys, and for fingers that go their own way; and once the page that the last tap has asked for lies alone:
 * the one before may have a button of the same name.
 */
export const rested = (page: Page) => page.waitForFunction(isCalm)

/** Once the disk has all that the app was about to write: before, a kill or a reload would lose it, as on any phone. */
export async function written(page: Page) {
  const lastWrite = () =>
    page.evaluate(async () => {
      const read = <T>(name: string, store: string, ask: (store: IDBObjectStore) => IDBRequest<T>) =>
        new Promise<T>((resolve, reject) => {
          const opening = indexedDB.open(name)
          opening.onerror = () => reject(opening.error)
          opening.onsuccess = () => {
            const reading = ask(opening.result.transaction(store).objectStore(store))
            reading.onsuccess = () => {
              opening.result.close()
              resolve(reading.result)
            }
          }
        })
      const commit = await read('vyr_instance', 'marks', (marks) => marks.get('commit'))
      const keys = await read('vyr_device', 'preferences', (preferences) => preferences.getAllKeys())
      const values = await read('vyr_device', 'preferences', (preferences) => preferences.getAll())
      return JSON.stringify([commit, keys, values])
    })
  let last: unknown
  for (let now = await lastWrite(); now !== last; now = await lastWrite()) {
    last = now
    await page.waitForTimeout(1000)
  }
}

/** What the member has before him. Behind it lies the page that he came from, often with the same words. */
export const top = (page: Page) => page.locator('[data-state=top]')

/** Taps a button or a choice as a member would: the one before him, where pages behind it have it too. */
export async function tap(page: Page, name: string | RegExp) {
  const wanted = page
    .getByRole('button', { name, exact: true })
    .or(page.getByRole('radio', { name, exact: true }))
    .last()
  await wanted.waitFor()
  await rested(page)
  await wanted.click()
}

/** Opens a tab of the main menu. */
export const showTab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name }).click()

/** The finger goes from the first point to the last. */
async function drag(page: Page, [start, ...way]: readonly { x: number; y: number }[]) {
  const fingers = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', start!)
  for (const point of way) await touch('touchMove', point)
  await touch('touchEnd')
}

/** Pull to refresh. */
export const pullDown = (page: Page) =>
  drag(
    page,
    [200, 260, 320, 400].map((y) => ({ x: 200, y })),
  )

/** Turns to the next page. */
export const swipeLeft = (page: Page) =>
  drag(
    page,
    [300, 240, 160, 80].map((x) => ({ x, y: 400 })),
  )

/** Closes a window that has just opened: Chromium never says that it has closed one that was still loading. */
export async function closeWindow(page: Page) {
  await page.waitForLoadState()
  await page.close()
}

/** Keeps the next such call from the back end until `arrive`, which outlives the app; `sent`: it is on its way. */
export async function holdBack(page: Page, call: RegExp) {
  await page.route(call, () => undefined)
  const sent = page.waitForRequest(call).then(async (request) => ({
    url: request.url().replace(baseURL, address),
    options: { method: request.method(), headers: await request.allHeaders(), body: request.postData() },
  }))
  const arrive = async () => {
    const { url, options } = await sent
    return fetch(url, options)
  }
  return { sent, arrive }
}

/** While the app looks what has become of a purchase, a minute goes by for it. */
export async function skipMinute(page: Page) {
  await page.getByText('Wir sehen nach').waitFor()
  await page.clock.install()
  await page.clock.fastForward(61_000)
}

/** The switches of the sandbox's desk. */
export const desk = (path: string) => fetch(`${address}desk/${path}`, { method: 'POST' })

/** The last text message or mail to a number or an address that begins so. */
export async function sentTo(start: string): Promise<string> {
  const { sent } = await (await fetch(`${address}desk/state`)).json()
  return sent.find(({ to }: { to: string }) => to.startsWith(start))?.text ?? ''
}

/** Everything that the page's origin keeps, as one text. */
export const stored = (page: Page) =>
  page.evaluate(async () => {
    const texts: string[] = [JSON.stringify(localStorage), JSON.stringify(sessionStorage)]
    const say = (value: unknown): string => {
      if (value instanceof ArrayBuffer || ArrayBuffer.isView(value)) return new TextDecoder().decode(value)
      return typeof value === 'object' && value ? Object.values(value).map(say).join(' ') : String(value)
    }
    for (const { name } of await indexedDB.databases()) {
      const database = await new Promise<IDBDatabase>((resolve, reject) => {
        const opening = indexedDB.open(name!)
        opening.onsuccess = () => resolve(opening.result)
        opening.onerror = () => reject(opening.error)
      })
      for (const store of database.objectStoreNames) {
        const all = database.transaction(store).objectStore(store).getAll()
        await new Promise((resolve) => {
          all.onsuccess = resolve
        })
        texts.push(...all.result.map(say))
      }
      database.close()
    }
    for (const name of await caches.keys())
      for (const request of await (await caches.open(name)).keys()) texts.push(request.url)
    return texts.join('\n')
  })
