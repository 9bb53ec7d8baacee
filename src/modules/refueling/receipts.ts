import { BadResponseException } from '../../core/errors'
import { CachedFileStore } from '../../core/files/cachedFileStore'
import { fileDownload } from '../../core/network/downloadLimits'
import { path } from '../../core/network/path'

/** The receipts that the member has opened, by the id of the fuel transaction: they show without a network too. */
export class RefuelingReceiptsService extends CachedFileStore {
  constructor() {
    super({
      folder: 'refueling_receipts',
      sealed: true,
      mayCome: true,
      log: 'RefuelingReceiptsService',
      limits: fileDownload,
      call: (id) => ({ client: 'gateway', path: path`/customer-transactions/${id}/receipt`, member: true }),
      unpack: pdfOf,
    })
  }
}

/** Some back ends send the document as a JSON list of its bytes. */
async function pdfOf(answer: Blob) {
  if (!answer.type.includes('json')) return answer
  const bytes: unknown = JSON.parse(await answer.text())
  if (!Array.isArray(bytes) || !bytes.length) throw new BadResponseException('No receipt')
  return new Blob([Uint8Array.from(bytes)], { type: 'application/pdf' })
}
