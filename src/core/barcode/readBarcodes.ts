import { prepareZXingModule, readBarcodes as read } from 'zxing-wasm/reader'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'
import type { VyrBarcodeDisplayType } from '../reference/parameters'

prepareZXingModule({ overrides: { locateFile: () => reader } })

const formats = { qr: 'QRCode', ean: 'EAN13', code128: 'Code128', itf: 'ITF14' } as const

/** The texts of the codes of these kinds in a picture. */
export async function readBarcodes(picture: Blob | ImageData, types: readonly VyrBarcodeDisplayType[]) {
  const found = await read(picture, { formats: types.map((type) => formats[type]), maxNumberOfSymbols: 4 })
  return found.map(({ text }) => text)
}
