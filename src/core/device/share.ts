import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import type { Phone, Shared } from './phone'

const log = logger('ShareService')

export class ShareException extends deviceException('ShareError') {}

/** Opens the phone's own sheet to share. Answers false when the member closed it without a choice. */
export class ShareService {
  readonly #phone: Pick<Phone, 'share'>
  constructor(phone: Pick<Phone, 'share'>) {
    this.#phone = phone
  }

  shareText = (text: string) => this.#share('text', { text })
  shareUrl = (url: string) => this.#share('url', { url })
  shareFile = (file: File) => this.#share('file', { file })

  // What is shared stays out of the log: an invitation holds the member's card number.
  #share(kind: string, content: Shared) {
    const share = async () => {
      if (Object.values(content).includes('')) throw new Error('Nothing to share')
      return this.#phone.share(content)
    }
    return guarded(log, `Share ${kind} error`, share, { fail: ShareException })
  }
}
