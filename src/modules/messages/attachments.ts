import { CachedFileStore } from '../../core/files/cachedFileStore'
import type { Client } from '../../core/network/apiClient'
import { fileDownload } from '../../core/network/downloadLimits'
import { path } from '../../core/network/path'

/** One without an id is the message's only one. */
export const attachmentKey = (messageId: number, { id }: { id: number | null }) => `${messageId};${id ?? 0}`

/** What came with the member's messages, by `attachmentKey`. */
export class VyrMessagesFilesService extends CachedFileStore {
  constructor(client: Client = 'platform') {
    super({
      folder: 'vyr_messages_files',
      sealed: true,
      log: 'VyrMessagesFilesService',
      most: 10,
      limits: fileDownload,
      call(key) {
        const [message = '', attachment = ''] = key.split(';')
        return { client, path: path`/me/messages/${message}/attachments/${attachment}`, member: true }
      },
    })
  }
}
