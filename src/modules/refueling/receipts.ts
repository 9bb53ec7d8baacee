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
    })
  }
}
