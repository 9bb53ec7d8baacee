import { registerPlugin } from '@capacitor/core'
import { LocalNotifications as Plugin } from '@capacitor/local-notifications'
import type { FirebaseMessagingPlugin, Notification } from '@capacitor-firebase/messaging'
import { Badge } from '@capawesome/capacitor-badge'
import { filter, map } from 'rxjs'
import type { LocalNotifications, NotificationChannel, PushMessages, RemoteMessage } from '../push'
import { isAndroid } from './isAndroid'
import { events } from './shellEvents'
import { handOver } from './shellFiles'

const messaging = registerPlugin<FirebaseMessagingPlugin>('FirebaseMessaging')
const ownPlugin = registerPlugin<{ setPicture: (picture: { id: number; uri: string }) => Promise<void> }>(
  'com.quorvan.notifications.plugin',
)

const messageOf = ({ title, body, data, clickAction }: Notification): RemoteMessage => ({
  title: title ?? null,
  body: body ?? null,
  data: (data ?? {}) as RemoteMessage['data'],
  clickAction: clickAction ?? null,
})

export const shellPush: PushMessages = {
  token: async () => (await messaging.getToken()).token || null,
  deleteToken: () => messaging.deleteToken(),
  tokens: events<{ token: string }>((take) => messaging.addListener('tokenReceived', take)).pipe(
    map(({ token }) => token),
  ),
  // iOS shows them itself, over the open app too.
  received: events<{ notification: Notification }>((take) => messaging.addListener('notificationReceived', take)).pipe(
    filter(isAndroid),
    map(({ notification }) => messageOf(notification)),
  ),
  opened: events<{ notification: Notification }>((take) =>
    messaging.addListener('notificationActionPerformed', take),
  ).pipe(map(({ notification }) => messageOf(notification))),
}

const loudest = 5
const channelOf = (channel: NotificationChannel) =>
  ({ ...channel, importance: loudest, vibration: true, lights: false }) as const

export const shellNotifications: LocalNotifications = {
  async requestPermission(channel) {
    if (isAndroid()) await Plugin.createChannel(channelOf(channel))
    await messaging.requestPermissions()
  },
  async show({ id, title, body, picture, buttons, payload }, channel) {
    // Else the plugin would ask for it, in the middle of whatever the member does.
    if ((await Plugin.checkPermissions()).display !== 'granted') return
    if (isAndroid()) await Plugin.createChannel(channelOf(channel))
    const actionTypeId = buttons.length ? `buttons_${id}` : undefined
    const actions = buttons.map((button) => ({ ...button, foreground: true }))
    if (actionTypeId) await Plugin.registerActionTypes({ types: [{ id: actionTypeId, actions }] })
    const extra = { payload }
    const shown = { id, title, body, actionTypeId, extra, channelId: channel.id, autoCancel: true }
    // An exact time needs a permission of its own, for which the member would be sent to the system's settings.
    await Plugin.schedule({ notifications: [{ ...shown, isExactNotification: false }] })
    if (!picture) return
    const uri = await handOver(new File([picture], `${id}.jpg`))
    // By now the system has it among those that show.
    await ownPlugin.setPicture({ id, uri })
  },
  taps: events<{ actionId: string; notification: { extra?: { payload?: string } } }>((take) =>
    Plugin.addListener('localNotificationActionPerformed', take),
  ).pipe(
    map(({ actionId, notification }) => ({
      button: actionId === 'tap' ? null : actionId,
      payload: notification.extra?.payload ?? '',
    })),
  ),
  // Android counts by itself what it shows.
  setBadge: async (count) => {
    if (!isAndroid()) await (count ? Badge.set({ count }) : Badge.clear())
  },
}
