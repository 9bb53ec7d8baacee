import { NoConnectionException } from '../errors'

/** What reads codes out of pictures. It comes when it is first needed, which takes a network. */
export async function barcodeReader() {
  try {
    const { prepareReader, readBarcodes } = await import('./readBarcodes')
    await prepareReader()
    return readBarcodes
  } catch (cause) {
    throw new NoConnectionException('The reader of codes could not be fetched', { cause })
  }
}
