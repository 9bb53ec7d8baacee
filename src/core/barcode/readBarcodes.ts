import { prepareZXingModule, purgeZXingModule, readBarcodes as read } from 'zxing-wasm/reader'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'
import type { VyrBarcodeDisplayType } from '../reference/parameters'

const overrides = { locateFile: () => reader }
const formats = { qr: 'QRCode', ean: 'EAN13', code128: 'Code128', itf: 'ITF14' } as const

/** Fetches the reader's second part, once. */
export async function prepareReader() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    // It would remember the failure until the app is ended.
    purgeZXingModule()
    throw error
  }
}

/** The texts of the codes of these kinds in a picture. */
export async function readBarcodes(picture: Blob | ImageData, types: readonly VyrBarcodeDisplayType[]) {
  await prepareReader()
  const found = await read(picture, { formats: types.map((type) => formats[type]), maxNumberOfSymbols: 4 })
  return found.map(({ text }) => text)
}
