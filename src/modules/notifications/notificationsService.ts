import { merge } from 'rxjs'
import { DeviceInfoService } from '../../core/device/deviceInfo'
import { deviceException, guarded } from '../../core/device/guarded'
import { AppLifecycle } from '../../core/device/lifecycle'
import { logger } from '../../core/device/logger'
import type { Phone } from '../../core/device/phone'
import type { RemoteMessage } from '../../core/device/push'
import { inTurn } from '../../core/inTurn'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { MessagesRepository } from '../messages/messagesRepository'

const log = logger('NotificationsService')
const hour = 3_600_000
const none = { answer: undefined }

export class NotificationsException extends deviceException('NotificationsError') {}

/** Push messages: where they are sent, how they show while the app is open, and what they open. */
export class NotificationsService {
  readonly #phone: Pick<Phone, 'push' | 'notifications'>
  readonly #next = inTurn()
  #token: { value: string; time: number } | undefined
  #inBackground = false
  #ready = false
  /** The last message that was tapped before the first page showed. */
  #waiting: (() => Promise<void>) | undefined

  constructor(phone: Pick<Phone, 'push' | 'notifications'>) {
    this.#phone = phone
  }

  /** From now on messages reach the app. */
  start() {
    const { push, notifications } = this.#phone
    services.get(AppLifecycle).changes.subscribe((state) => {
      this.#inBackground = state === 'paused'
    })
    push.received.subscribe((message) => this.#receive(message))
    merge(push.received, push.opened).subscribe(() => {
      if (services.get(VyrAuthorizationService).isAuthorized) services.get(MessagesRepository).rereadMessages()
    })
    push.opened.subscribe(({ data, clickAction }) => this.#openWhenReady(() => this.#open(data, clickAction)))
    notifications.taps.subscribe(({ button, payload }) =>
      this.#openWhenReady(async () => payload && this.#open(JSON.parse(payload), button)),
    )
    push.tokens.subscribe((value) => {
      this.#token = { value, time: Date.now() }
      log.info('FCM token refreshed and cache updated')
      this.#next(() => this.#sendToken(value))
    })
  }

  requestPermissions() {
    const ask = () => this.#phone.notifications.requestPermission(channel())
    return guarded(log, 'Request notifications permissions error', ask, { fail: NotificationsException })
  }

  /** Tells the platform where this member's messages go. */
  registerToken() {
    const register = async () => this.#sendToken(await this.#currentToken())
    // Without an answer the platform keeps what it knows: only "there is none" takes it away.
    return this.#next(() => guarded(log, 'Get notifications token error', register, none))
  }

  /** After a log-out: no message of the member comes here any more. */
  resetOnLogout() {
    const revoke = async () => {
      await this.#phone.push.deleteToken()
      this.#token = undefined
      log.info('FCM token cache cleared')
    }
    return this.#next(() => guarded(log, 'Revoke notifications token error', revoke, none))
  }

  /** A first page shows: what the member tapped before can open. */
  async handleInitialNotification() {
    this.#ready = true
    const open = this.#waiting
    this.#waiting = undefined
    await open?.()
  }

  async #currentToken() {
    const known = this.#token
    const age = known ? Date.now() - known.time : 0
    if (known && age < hour) {
      log.info(`Returning cached FCM token (age: ${Math.floor(age / 60_000)} minutes)`)
      return known.value
    }
    if (known) log.info('Cached FCM token expired, requesting new token')
    const value = await this.#phone.push.token()
    this.#token = value ? { value, time: Date.now() } : undefined
    if (value) log.info('FCM token cached successfully')
    return value
  }

  /** No line of the log holds a token: whoever has it can write to the phone. */
  async #sendToken(mobileId: string | null | undefined) {
    // The member's phone goes on getting his messages.
    if (mobileId === undefined || !services.get(VyrAuthorizationService).isAuthorized) return
    const send = async () => {
      const mobileSystem = await services.get(DeviceInfoService).mobileSystemCode()
      const body = { mobileId, mobileSystem }
      await services
        .get(ApiClient)
        .request({ client: 'platform', method: 'PATCH', path: '/iamToken/me', member: true, body })
      log.fine(`Handled notifications token: ${mobileId ? 'defined' : 'none'}`)
    }
    await guarded(log, 'Handle notifications token error', send, none)
  }

  #receive(message: RemoteMessage) {
    // The phone has shown it, and on Android `MessagesService` has seen to its escapes.
    if (this.#inBackground) return undefined
    const show = async () => {
      const shown = await (await import('./receivedMessage')).readMessage(message)
      if (shown) await this.#phone.notifications.show(shown, channel())
    }
    return guarded(log, `Received remote message error for ${message.data.id}`, show, none)
  }

  async #openWhenReady(open: () => Promise<unknown>) {
    const tried = () => guarded(log, 'Handle notification error', async () => void (await open()), none)
    if (this.#ready) await tried()
    else this.#waiting = tried
  }

  async #open(data: RemoteMessage['data'], action: string | null) {
    await (await import('./receivedMessage')).openMessage(data, action)
  }
}

const channel = () => ({
  id: 'notifications_channel',
  name: t('core.notifications.android_channel_title'),
  description: t('core.notifications.android_channel_description'),
})
