import { chromium } from 'playwright'

const rounds = 15

/** Notes when an element first matches, to the frame that shows it. */
const watch = (/** @type {string} */ selector) => {
  const look = () => {
    if (!document.querySelector(selector)) return requestAnimationFrame(look)
    requestAnimationFrame(() => {
      document.documentElement.dataset.shown = String(performance.now())
    })
  }
  look()
}

const median = (/** @type {number[]} */ values) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0

/**
 * How long the app takes to its first screen, and to a member's stored home with his status and points, against a page
 * that shows one word through the same view library. Both in turns, so that a noisy machine slows both.
 */
export async function start(/** @type {string} */ address, /** @type {string} */ executablePath) {
  const browser = await chromium.launch({ executablePath })
  const results = []
  for (const slowdown of [1, 4]) {
    /** @type {Record<'word' | 'app', { first: number[], second: number[] }>} */
    const times = { word: { first: [], second: [] }, app: { first: [], second: [] } }

    for (let round = 0; round < rounds; round++)
      for (const what of /** @type {const} */ (['word', 'app'])) {
        const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'de-DE' })
        const page = await context.newPage()
        const session = await context.newCDPSession(page)
        await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
        const open = async (/** @type {string} */ selector) => {
          await page.addInitScript(watch, selector)
          await page.goto(address + (what === 'word' ? 'bench/word.html' : ''))
          const shown = page.locator('html[data-shown]')
          await shown.waitFor({ state: 'attached' })
          return Number(await shown.getAttribute('data-shown'))
        }
        times[what].first.push(await open(what === 'word' ? 'p' : 'h1'))
        if (what === 'app') {
          await page.getByRole('button', { name: 'Weiter' }).click()
          await page.getByRole('button', { name: 'Überspringen' }).click()
          await page.getByRole('button', { name: 'Einloggen' }).click()
          await page.getByRole('button', { name: 'E-Mail' }).click()
          await page.getByLabel('E-Mail').fill('erika.mustermann@example.com')
          await page.getByRole('button', { name: 'Weiter' }).click()
          await page.getByLabel('Passwort', { exact: true }).fill('Ruvo-Extras-1')
          // No finger is as quick: a second tap at the same place would count as one of a double tap.
          await page.getByLabel('Passwort', { exact: true }).press('Enter')
          await page.getByText('Hallo Erika').waitFor()
        }
        times[what].second.push(await open(what === 'word' ? 'p' : 'h1'))
        await context.close()
      }

    const at = slowdown === 1 ? '' : `, processor at 1/${slowdown}`
    for (const [which, limit] of /** @type {const} */ ([
      ['first', 2.5],
      ['second', 2.2],
    ])) {
      const [word, app] = [median(times.word[which]), median(times.app[which])]
      results.push({
        what: `${which} start${at}`,
        ratio: app / word,
        limit,
        detail: `${app.toFixed(0)} ms to ${word.toFixed(0)} ms`,
      })
    }
  }
  await browser.close()
  return results
}
