import { readFileSync } from 'node:fs'
import { afterEach, expect, test } from 'vitest'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { desk, logIn, phones, rested } from './phone'

const phone = phones()
afterEach(() => desk('network/good'))

const wasmBinary = readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm').buffer as ArrayBuffer
prepareZXingModule({ overrides: { wasmBinary } })

test.each(['light', 'dark'] as const)(
  'from a cold start without a network a scanner reads the card, in the %s',
  async (colorScheme) => {
    const page = await phone()
    await page.setViewportSize({ width: 360, height: 740 })
    await page.emulateMedia({ colorScheme })
    await logIn(page)
    await page.getByText('Hallo Erika').waitFor()

    await desk('network/none')
    await page.reload()
    await page.getByRole('button', { name: 'Karte', exact: true }).click()
    await page.getByText('Erika Mustermann').waitFor()
    // As the programme's tills want it.
    const found = await readBarcodes(new Uint8Array(await page.screenshot({ animations: 'disabled' })))
    expect(found.map(({ text }) => text)).toEqual([';7046000012345678?'])
  },
)

test("a member without a card links the partner's on the way in, and shows it at the till", async () => {
  const page = await phone()
  // An old one, of which the browser's own bars take their part.
  await page.setViewportSize({ width: 360, height: 560 })
  await logIn(page, 'nina.wolf@example.com')
  const readsToEnd = (words: Element) => {
    const { left, width, bottom } = words.getBoundingClientRect()
    return document.elementFromPoint(left + width / 2, bottom - 1) === words
  }
  await expect.poll(() => page.getByText('Es gibt sie kostenlos').evaluate(readsToEnd)).toBe(true)
  const [partner] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByRole('button', { name: 'Karte verbinden' }).click(),
  ])
  await partner.getByRole('link', { name: 'Mit Ruvo Extras verbinden' }).click()
  await page.getByText('Deine Karte wurde hinzugefügt.').waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Fertig' }).click()
  await page.getByText('Ab jetzt sammelst du').waitFor()
  await rested(page)
  await page.getByRole('button', { name: 'Weiter' }).click()
  await page.getByRole('button', { name: 'Fertig' }).click()

  await page.goto(new URL('/cards', page.url()).href)
  await page.getByText(/^7046 0000 9/).waitFor()
  // The next link with a code comes from who knows where.
  await page.goto(new URL('/cards/add/return?code=ZC-0', page.url()).href)
  await page.getByRole('dialog').getByRole('button', { name: 'Karte verbinden' }).click()
  await page.getByText('Der Code ist falsch oder schon verbraucht.', { exact: true }).waitFor()
})
