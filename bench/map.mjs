import { chromium } from 'playwright'

const rounds = 5

/** How long the page's own thread works while the map is dragged and zoomed: with 200 stations, and with none. */
export async function map(/** @type {string} */ address, /** @type {string} */ executablePath) {
  const browser = await chromium.launch({ executablePath })
  const measure = async (/** @type {number} */ stations) => {
    const page = await browser.newPage({ viewport: { width: 390, height: 700 } })
    const session = await page.context().newCDPSession(page)
    await page.goto(`${address}pages/bench/map.html#${stations}`)
    await page.waitForFunction('globalThis.ready')
    const move = async () => {
      for (const direction of [1, -1]) {
        await page.mouse.move(195, 350)
        await page.mouse.down()
        for (let step = 1; step <= 25; step++) await page.mouse.move(195 + direction * step * 6, 350 + step * 4)
        await page.mouse.up()
        for (let step = 0; step < 8; step++) {
          await page.mouse.wheel(0, direction * 60)
          await page.waitForTimeout(40)
        }
      }
      await page.waitForTimeout(500)
    }
    // Tiles and pictures come with the first look.
    await move()
    await page.waitForTimeout(1000)
    await session.send('Performance.enable')
    const worked = async () => {
      const { metrics } = await session.send('Performance.getMetrics')
      return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0
    }
    const before = await worked()
    await move()
    const time = (await worked()) - before
    await page.close()
    return time * 1000
  }
  /** @type {[number, number][]} */
  const times = []
  for (let round = 0; round < rounds; round++) times.push([await measure(200), await measure(0)])
  await browser.close()
  const median = (/** @type {number[]} */ values) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0
  const [full, empty] = [median(times.map(([full]) => full)), median(times.map(([, empty]) => empty))]
  return [
    {
      what: 'moving a map with 200 stations',
      ratio: median(times.map(([full, empty]) => full / empty)),
      limit: 1.5,
      detail: `${full.toFixed(0)} ms of work to ${empty.toFixed(0)} ms without any`,
    },
  ]
}
