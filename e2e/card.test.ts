import { readFileSync } from 'node:fs'
import { afterEach, expect, test } from 'vitest'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { desk, logIn, phones } from './phone'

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
    await page.getByRole('heading', { name: 'Coupons' }).waitFor()

    await desk('network/none')
    await page.goto(new URL('/cards', page.url()).href)
    await page.getByText('Erika Mustermann').waitFor()
    const found = await readBarcodes(new Uint8Array(await page.screenshot({ animations: 'disabled' })))
    expect(found.map(({ text }) => text)).toEqual(['7046000012345678'])
  },
)
