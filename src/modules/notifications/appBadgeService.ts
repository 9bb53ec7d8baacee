import type { Subscription } from 'rxjs'
import { deviceException, guarded } from '../../core/device/guarded'
import { logger } from '../../core/device/logger'
import type { Phone } from '../../core/device/phone'
import { services } from '../../core/services'
import { MessagesRepository } from '../messages/messagesRepository'

const log = logger('AppBadgeService')

export class AppBadgeException extends deviceException('AppBadgeError') {}

/** The number at the app's icon: as many messages as the member hasn't read. */
export class AppBadgeService {
  readonly #phone: Pick<Phone, 'notifications'>
  #following: Subscription | undefined

  constructor(phone: Pick<Phone, 'notifications'>) {
    this.#phone = phone
  }

  update(count: number) {
    const set = () => this.#phone.notifications.setBadge(Math.max(0, count))
    return guarded(log, `Update app badge with ${count} error`, set, { fail: AppBadgeException })
  }

  follow() {
    this.#following?.unsubscribe()
    const show = (count: number) => void this.update(count).catch(() => undefined)
    this.#following = services
      .get(MessagesRepository)
      .watchUnreadCount()
      .subscribe({ next: show, error: () => show(0) })
  }

  async stop() {
    this.#following?.unsubscribe()
    this.#following = undefined
    await this.update(0).catch(() => undefined)
  }
}
