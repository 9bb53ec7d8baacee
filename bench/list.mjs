import { chromium } from 'playwright'

const rounds = 5

/** Scrolls as a quick finger does, and answers the time of each frame with the most rows that were in the page. */
const scroll = async () => {
  const list = /** @type {HTMLElement} */ (document.querySelector('main'))
  const frame = () => new Promise(requestAnimationFrame)
  const times = []
  let most = 0
  let last = await frame()
  // There and back, since a hundred rows end soon.
  for (let step = 0; step < 180; step++) {
    list.scrollTop += Math.floor(step / 60) % 2 ? -120 : 120
    const now = await frame()
    times.push(now - last)
    last = now
    most = Math.max(most, list.querySelectorAll('li').length)
  }
  return { times, most }
}

/** How evenly ten thousand rows scroll, against a hundred, on a slow processor; and how many of them the page holds. */
export async function list(/** @type {string} */ address, /** @type {string} */ executablePath) {
  const browser = await chromium.launch({ executablePath })
  /** @type {Record<number, number[]>} */
  const slowest = { 100: [], 10000: [] }
  let most = 0
  for (let round = 0; round < rounds; round++)
    for (const rows of [100, 10000]) {
      const page = await browser.newPage({ viewport: { width: 390, height: 844 } })
      const session = await page.context().newCDPSession(page)
      await page.goto(`${address}pages/bench/list.html#${rows}`)
      await page.locator('li').first().waitFor()
      await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
      const scrolled = await page.evaluate(scroll)
      const ordered = scrolled.times.toSorted((a, b) => a - b)
      slowest[rows]?.push(ordered[Math.floor(ordered.length * 0.95)] ?? 0)
      most = Math.max(most, scrolled.most)
      await page.close()
    }
  await browser.close()
  const median = (/** @type {number[]} */ values = []) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0
  const [few, many] = [median(slowest[100]), median(slowest[10000])]
  // Both of a round had the same of a busy machine.
  const ratios = slowest[10000]?.map((time, round) => time / (slowest[100]?.[round] ?? 0))
  return [
    {
      what: 'scrolling 10,000 rows to 100',
      ratio: median(ratios),
      limit: 1.3,
      detail: `19 of 20 frames within ${many.toFixed(0)} ms to ${few.toFixed(0)} ms`,
    },
    { what: 'rows in the page, to 60', ratio: most / 60, limit: 1, detail: `${most} of 10,000` },
  ]
}
