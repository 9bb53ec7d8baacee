import { readFileSync } from 'node:fs'
import { chromium } from 'playwright'

const wanted = 5

/** How long the table of texts takes to be read at each start, with the processor slowed to a quarter. */
export async function texts(/** @type {string} */ executablePath) {
  const browser = await chromium.launch({ executablePath })
  const page = await browser.newPage()
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const table = readFileSync('src/core/translations/de.json', 'utf8')
  const rounds = await page.evaluate(
    (table) =>
      Array.from({ length: 20 }, () => {
        // Many at a time: the slowed processor rests in pieces that are longer than one reading.
        const begin = performance.now()
        for (let time = 0; time < 20; time++) JSON.parse(table)
        return (performance.now() - begin) / 20
      }),
    table,
  )
  await browser.close()
  // What else runs on the machine only adds to it.
  const best = Math.min(...rounds)
  return [
    {
      what: 'texts, processor at 1/4',
      ratio: best / wanted,
      limit: 1,
      detail: `${best.toFixed(1)} ms to ${wanted} ms`,
    },
  ]
}
