import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { chromium } from 'playwright'

/** @import { Page } from 'playwright' */

const median = (/** @type {number[]} */ values) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0
const page = 'pages/bench/database.html'

/** @type {Record<string, [what: string, limit: number]>} */
const speeds = {
  save: ['save 10,000 records', 1 / 3],
  read: ['read them at a new start', 1 / 2.5],
  find: ['filter and sort them', 1.5],
}

/** The app's database against the browser's own, and against plain objects; and whether the page stays smooth. */
export async function database(/** @type {string} */ address, /** @type {string} */ executablePath) {
  const browser = await chromium.launch({ executablePath })
  /** @type {Record<string, [number, number][]>} */
  const times = { save: [], read: [], find: [], frame: [] }
  // Each in a page of its own: the app reads when it has just started.
  const measure = async (/** @type {Page} */ tab, /** @type {string} */ what) => {
    await tab.goto(address + page)
    await tab.waitForFunction('!!globalThis.save')
    return tab.evaluate(`${what}()`)
  }
  // Before the others: for a while after them the browser tidies its disk, and leaves out frames of a page at rest too.
  for (let round = 0; round < 7; round++) {
    const tab = await browser.newPage()
    times.frame?.push(await measure(tab, 'smoothness'))
    await tab.close()
  }
  for (let round = 0; round < 7; round++) {
    const tab = await browser.newPage()
    times.save?.push(await measure(tab, 'save'))
    const plain = await measure(tab, 'readPlain')
    times.read?.push([await measure(tab, 'read'), plain])
    times.find?.push(await measure(tab, 'find'))
    await tab.close()
  }
  await browser.close()
  const results = Object.entries({ ...speeds, frame: ['longest frame while 5,000 are saved', 2] }).map(
    ([kind, [what, limit]]) => {
      const [ours, plain] = [0, 1].map((at) => median((times[kind] ?? []).map((pair) => pair[at] ?? 0)))
      const detail = `${ours?.toFixed(0)} ms to ${plain?.toFixed(0)} ms`
      return { what: String(what), ratio: (ours ?? 0) / (plain ?? 1), limit: Number(limit), detail }
    },
  )
  return [...results, await growth(address, executablePath)]
}

export async function growth(/** @type {string} */ address, /** @type {string} */ executablePath) {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const context = await chromium.launchPersistentContext(folder, { executablePath })
  const tab = await context.newPage()
  await tab.goto(address + page)
  await tab.waitForFunction('!!globalThis.growth')
  /** @type {number} */
  const size = await tab.evaluate('growth(300)')
  await setTimeout(5000)
  const stored = sizeOf(join(folder, 'Default', 'IndexedDB'))
  await context.close()
  rmSync(folder, { recursive: true, force: true })
  const detail = `${(stored / 2 ** 20).toFixed(2)} MB for ${(size / 2 ** 20).toFixed(2)} MB`
  return { what: 'on disk after 300 saves of a list', ratio: stored / size, limit: 1.5, detail }
}

/** @returns {number} */
const sizeOf = (/** @type {string} */ folder) =>
  readdirSync(folder, { withFileTypes: true }).reduce((sum, entry) => {
    const path = join(folder, entry.name)
    return sum + (entry.isDirectory() ? sizeOf(path) : (statSync(path, { throwIfNoEntry: false })?.size ?? 0))
  }, 0)
