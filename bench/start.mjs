import { chromium } from 'playwright'

/** @import { BrowserContext, Page } from 'playwright' */

const rounds = 31
const firsts = /** @type {const} */ ([
  ['word', 'pages/bench/word.html', 'Ruvo'],
  ['app', '', 'Cookies verwalten'],
])

/** Notes when a text first stands on the page, to the frame that shows it. */
const watch = (/** @type {string} */ text) => {
  // Home as it was last stands in a tree of its own until the app has started.
  const attach = Element.prototype.attachShadow
  /** @type {ShadowRoot | undefined} */
  let last
  Element.prototype.attachShadow = function (options) {
    last = attach.call(this, options)
    return last
  }
  const look = () => {
    const shown = [document.getElementById('app'), last].some((part) => part?.textContent?.includes(text))
    if (!shown) return requestAnimationFrame(look)
    // Heard without a word from the test tool, whose own script would be read while the app starts.
    requestAnimationFrame(() => console.debug(`shown ${performance.now()}`))
  }
  look()
}

async function logIn(/** @type {Page} */ page, /** @type {string} */ address) {
  await page.goto(address)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('button', { name: 'Überspringen' }).click()
  await page.getByRole('button', { name: 'Einloggen' }).click()
  await page.getByRole('button', { name: 'E-Mail' }).click()
  await page.getByLabel('E-Mail').fill('erika.mustermann@example.com')
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByLabel('Passwort', { exact: true }).fill('Ruvo-Extras-1')
  // No finger is as quick: a second tap at the same place would count as one of a double tap.
  await page.getByLabel('Passwort', { exact: true }).press('Enter')
  await page.getByText('2.480').first().waitFor()
  // Nobody leaves at once.
  await page.waitForTimeout(5000)
  await page.close()
}

/** What a browser does by itself beside a page that opens, such as the pages of its own address bar. */
const disturbing = [
  'AimEnabled',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'PreloadTopChromeWebUI',
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxFullPopup',
  'WebUIOmniboxPopup',
]

const median = (/** @type {number[]} */ values) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0

/**
 * How long the app takes to its first question, and to a member's stored home, against a page that shows one word
 * through the same view library. Both in turns, so that a noisy machine slows both.
 */
export async function* start(/** @type {string} */ address, /** @type {string} */ executablePath) {
  // A browser that is driven would otherwise parse the code twice, to tell which line has asked for each file.
  const args = ['--js-flags=--no-enable-lazy-source-positions', `--disable-features=${disturbing}`]
  const browser = await chromium.launch({ executablePath, args })
  const newPhone = () => browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'de-DE' })
  for (const slowdown of [1, 4]) {
    /** Opens a page anew, and gives the milliseconds until it shows a text. */
    const open = async (
      /** @type {BrowserContext} */ phone,
      /** @type {string} */ path,
      /** @type {string} */ text,
    ) => {
      const page = await phone.newPage()
      const session = await phone.newCDPSession(page)
      await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
      await page.addInitScript(watch, text)
      const [shown] = await Promise.all([
        page.waitForEvent('console', (message) => message.text().startsWith('shown ')),
        page.goto(address + path, { waitUntil: 'commit' }),
      ])
      await page.close()
      return Number(shown.text().slice('shown '.length))
    }
    /** @type {Record<'word' | 'app', { first: number[], second: number[] }>} */
    const times = { word: { first: [], second: [] }, app: { first: [], second: [] } }
    const known = await newPhone()
    await logIn(await known.newPage(), address)
    await open(known, 'pages/bench/word.html', 'Ruvo')

    for (let round = 0; round < rounds; round++) {
      for (const [what, path, text] of firsts) {
        const unknown = await newPhone()
        times[what].first.push(await open(unknown, path, text))
        await unknown.close()
      }
      times.word.second.push(await open(known, 'pages/bench/word.html', 'Ruvo'))
      times.app.second.push(await open(known, '', '2.480'))
    }
    await known.close()

    const at = slowdown === 1 ? '' : `, processor at 1/${slowdown}`
    for (const [which, limit] of /** @type {const} */ ([
      ['first', slowdown === 1 ? 3 : 3.8],
      ['second', slowdown === 1 ? 2 : 2.8],
    ])) {
      const [word, app] = [median(times.word[which]), median(times.app[which])]
      const detail = `${app.toFixed(0)} ms to ${word.toFixed(0)} ms`
      yield { what: `${which} start${at}`, ratio: app / word, limit, detail }
    }
  }
  await browser.close()
}
