import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { address, logIn, phones } from './phone'

const phone = phones()

/** The bytes of our own drawings on the page, without those that it fetches for the next ones. */
async function artworkOf(page: Page) {
  await page.waitForLoadState('networkidle')
  const loaded = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ initiatorType }) => initiatorType !== 'fetch')
      .map(({ name }) => name),
  )
  const drawings = new Set(loaded.filter((url) => /\/(assets|pictures-\w+)\/.*\.svg$/.test(url)))
  const sizes = await Promise.all([...drawings].map(async (url) => (await (await fetch(url)).arrayBuffer()).byteLength))
  return sizes.reduce((sum, size) => sum + size, 0)
}

test('the pictures of the first screen weigh less than 30 KB, for who is new and for who is known', async () => {
  const page = await phone()
  await page.getByRole('img', { name: 'Ruvo Extras' }).waitFor()
  const first = await artworkOf(page)
  await logIn(page)
  await page.getByText('Hallo Erika').first().waitFor()
  await page.goto(address)
  await page.getByText('Nie mehr anstehen').waitFor()
  const home = await artworkOf(page)
  for (const bytes of [first, home]) {
    expect(bytes).toBeGreaterThan(1000)
    expect(bytes).toBeLessThan(30_000)
  }
})
