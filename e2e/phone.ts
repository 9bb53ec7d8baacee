import { type Browser, chromium, type Page } from 'playwright'
import { type PreviewServer, preview } from 'vite'
import { afterAll, beforeAll } from 'vitest'
import { sandbox } from '../sandbox/plugin'

/** Where the built app and its back ends answer. */
export let address = ''

/** One browser a file, with back ends of its own; each phone that it opens is a new one. */
export function phones() {
  let browser: Browser
  let server: PreviewServer
  beforeAll(async () => {
    server = await preview({
      configFile: false,
      plugins: [sandbox()],
      build: { outDir: 'out/e2e' },
      preview: { port: 4300 },
      logLevel: 'warn',
    })
    address = server.resolvedUrls!.local[0]!
    browser = await chromium.launch({ executablePath: process.env.CHROME })
  })
  afterAll(async () => {
    // What a test has put between the app and its back ends may still be at work.
    for (const context of browser.contexts()) await context.unrouteAll({ behavior: 'ignoreErrors' })
    await Promise.all([browser.close(), server.close()])
  })
  return async () => {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'de-DE', hasTouch: true })
    const page = await context.newPage()
    page.setDefaultTimeout(20_000)
    await page.goto(address)
    return page
  }
}

/** From the welcome, which asks more of who is new. */
export async function openLogin(page: Page) {
  const question = page.getByRole('switch', { name: 'Mit diesen Technologien' })
  const skip = page.getByRole('button', { name: 'Überspringen' })
  const choice = page.getByRole('button', { name: 'Einloggen' })
  await question.or(skip).or(choice).waitFor()
  if (await question.isVisible()) await page.getByRole('button', { name: 'Weiter' }).click()
  await skip.or(choice).waitFor()
  if (await skip.isVisible()) await skip.click()
  await choice.click()
  await page.getByRole('button', { name: 'E-Mail' }).click()
}

export async function logIn(page: Page, email = 'erika.mustermann@example.com', password = 'Ruvo-Extras-1') {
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

/** A test taps faster than any member could: the next button would take it for the second one of a double tap. */
export const rested = (page: Page) => page.waitForFunction(() => !document.querySelector('[data-resting]'))

/** Opens a tab of the main menu. */
export const showTab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name }).click()

/** Pull to refresh. */
export async function pullDown(page: Page) {
  const fingers = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: 200, y: 200 })
  for (const y of [260, 320, 400]) await touch('touchMove', { x: 200, y })
  await touch('touchEnd')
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
