import type { Observable } from 'rxjs'

/** A message as the push service delivers it. */
export interface RemoteMessage {
  /** What the system shows of it while the app is closed. */
  title: string | null
  body: string | null
  data: Readonly<Record<string, unknown>>
  /** What a tap on it asks for. */
  clickAction: string | null
}

export interface PushMessages {
  /** Where messages for this phone go; null when the service has no place for it, undefined where there is no service. */
  token(): Promise<string | null | undefined>
  deleteToken(): Promise<void>
  /** The service has given the phone another token. */
  readonly tokens: Observable<string>
  /** Messages that the system leaves to the app, as it is open. */
  readonly received: Observable<RemoteMessage>
  /** Messages that the member has tapped, also the one that started the app. */
  readonly opened: Observable<RemoteMessage>
}

export interface LocalNotification {
  /** Takes the place of an earlier one with the same number. */
  id: number
  title: string
  body: string
  picture?: Blob
  buttons: readonly { id: string; title: string }[]
  /** Comes back with a tap. */
  payload: string
}

export interface Tap {
  /** null: on the notification itself. */
  button: string | null
  payload: string
}

export interface NotificationChannel {
  id: string
  name: string
  description: string
}

/** What the app itself puts among the phone's notifications. */
export interface LocalNotifications {
  /** Asks the member, once. */
  requestPermission(channel: NotificationChannel): Promise<void>
  show(notification: LocalNotification, channel: NotificationChannel): Promise<void>
  readonly taps: Observable<Tap>
  /** The number at the app's icon; 0 takes it away. */
  setBadge(count: number): Promise<void>
}
