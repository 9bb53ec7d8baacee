import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults } from 'axe-core'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { desk, phones } from './phone'

const phone = phones()
const axeSource = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

/** In the page, from src/gallery/everyScreen.ts, which says what each screen opens with. */
declare const everyScreen: {
  paths: readonly string[]
  open: (path: string) => void
  close: () => void
}
declare const axe: { run: (where: string, options?: object) => Promise<AxeResults> }

/** What they show here is that there is nothing to show: no camera, no payment under way, no bill to pay, no provider, an old link. */
const mayFail =
  /-scanner$|^\/payment-(charge|authorization)$|email-confirmation|identifier-add$|security-question-picker|refueling-indoor-setup|hosted-tokenization/

/** A new card, about which the member's bank never says anything. */
const waiting = '**/payment-methods/pm-asked'

async function start(page: Page) {
  await page.goto('/')
  await page.locator('[data-state=top] [data-key=home_screen]').waitFor()
  await page.evaluate(axeSource)
  const script = readdirSync('out/e2e/assets').find((name) => /^everyScreen-.*\.js$/.test(name))
  await page.evaluate(`import('/assets/${script}')`)
}

/** What keeps some members from using what is on top. */
const faults = (page: Page, options: object) =>
  page.evaluate(async (options) => {
    const { violations } = await axe.run('[data-state=top]', options)
    return violations.flatMap(({ id, nodes }) =>
      nodes.map(({ html, failureSummary }) => `${id}: ${html.slice(0, 200)} ${failureSummary}`),
    )
  }, options)

/** Texts that don't fit where they stand, and of which nothing shows the rest: no tap, and no button for more. */
function cutOff() {
  const ways = 'button, a, [data-key$=_tap_gesture], :has(+ [aria-expanded])'
  const hasText = ({ childNodes }: Element) =>
    [...childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim())
  const isCut = (element: Element) => {
    const { overflowX, overflowY } = getComputedStyle(element)
    const { clientWidth, clientHeight, scrollWidth, scrollHeight } = element
    // One pixel wide are words for those who can't see.
    if (clientWidth < 2) return false
    const [hidesSide, hidesFoot] = [overflowX, overflowY].map((way) => way === 'hidden' || way === 'clip')
    return (hidesSide && scrollWidth > clientWidth + 1) || (hidesFoot && scrollHeight > clientHeight + 4)
  }
  return [...document.querySelectorAll('[data-state=top] *')]
    .filter((element) => hasText(element) && isCut(element) && !element.closest(ways))
    .map(({ textContent }) => `is cut off with large text: ${textContent}`)
}

/** Into which an iPhone enlarges the page at each tap, when the member has chosen small texts. */
const smallFields = (page: Page) =>
  page.evaluate(() => {
    const { style } = document.documentElement
    style.fontSize = '82%'
    const small = [...document.querySelectorAll('[data-state=top] :is(input, textarea, select)')]
      .filter((field) => Number.parseFloat(getComputedStyle(field).fontSize) < 16)
      .map((field) => `has letters of less than 16 pixels in ${field.outerHTML.slice(0, 200)}`)
    style.fontSize = ''
    return small
  })

const missing = 'can not show its example of src/gallery/everyScreen.ts'

async function check(page: Page, path: string) {
  const state = page.locator('[data-state=top]')
  await page.evaluate((path) => everyScreen.open(path), path)
  try {
    await page.locator('[data-state]').nth(1).waitFor({ state: 'attached' })
  } catch {
    await start(page)
    return [`${path} does not open: give it an example in src/gallery/everyScreen.ts`]
  }
  await expect.poll(() => state.locator('[aria-busy=true]').count(), { message: `${path} has come` }).toBe(0)
  const found: string[] = []
  if (!mayFail.test(path) && (await state.locator('[data-key$=_error_widget], [data-key$=_error]').count()))
    found.push(missing)
  // Landmarks are those of the whole page.
  found.push(...(await faults(page, { rules: { region: { enabled: false } } })))
  found.push(...(await smallFields(page)))
  await page.emulateMedia({ colorScheme: 'dark' })
  found.push(...(await faults(page, { runOnly: ['color-contrast'] })))
  await page.emulateMedia({ colorScheme: 'light' })
  await page.evaluate(async () => {
    document.documentElement.style.fontSize = '200%'
    // A button for more comes once its text has grown.
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
  })
  found.push(...(await page.evaluate(cutOff)))
  await page.evaluate(() => {
    document.documentElement.style.fontSize = ''
  })
  // Some lead on by themselves, also at this moment.
  const rest = async () => {
    await page.evaluate(() => everyScreen.close())
    return page.locator('[data-state]').count()
  }
  await expect.poll(rest, { message: `${path} closes` }).toBe(1)
  return found.map((fault) => `${path} ${fault}`)
}

test.each(['brand', 'platform'])(
  'every screen and sheet that a feature has registered in the edition "%s" can be used by all, in both themes',
  async (edition) => {
    await desk(`edition/${edition}`)
    const found: string[] = []
    let paths: string[] | undefined
    const go = async () => {
      const page = await phone.loggedIn()
      await page.emulateMedia({ reducedMotion: 'reduce' })
      await page.route(waiting, () => undefined)
      await start(page)
      paths ??= [...(await page.evaluate(() => everyScreen.paths))]
      for (let path = paths.pop(); path; path = paths.pop()) found.push(...(await check(page, path)))
    }
    await Promise.all([go(), go(), go()])
    expect(found).toEqual([])
  },
  600_000,
)
