import { CachedFileStore } from '../../core/files/cachedFileStore'
import { fileDownload } from '../../core/network/downloadLimits'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { services } from '../../core/services'

/** One without an id is the message's only one. */
export const attachmentKey = (messageId: number, { id }: { id: number | null }) => `${messageId};${id ?? 0}`

/** What came with the member's messages, by `attachmentKey`. */
export class VyrMessagesFilesService extends CachedFileStore {
  constructor() {
    const { client } = services.get(MembersBackEnd)
    super({
      folder: 'vyr_messages_files',
      sealed: true,
      log: 'VyrMessagesFilesService',
      called: ['VYR messages file with id', 'VYR messages files'],
      most: 10,
      limits: fileDownload,
      call(key) {
        const [message = '', attachment = ''] = key.split(';')
        return { client, path: path`/me/messages/${message}/attachments/${attachment}`, member: true }
      },
    })
  }
}
