import type { LocalNotifications, PushMessages } from '../push'
import { fromOutside, toOutside } from './browserOutside'

export const browserPush: PushMessages = {
  // Nobody sends messages to a browser but the sandbox's desk, which needs no address.
  token: async () => undefined,
  deleteToken: async () => {},
  tokens: fromOutside('token'),
  received: fromOutside('received'),
  opened: fromOutside('opened'),
}

/** The desk beside the phone shows them. */
export const browserNotifications: LocalNotifications = {
  requestPermission: async () => {},
  show: async ({ picture, ...notification }) =>
    toOutside({ notification: { ...notification, picture: picture && (await dataAddress(picture)) } }),
  taps: fromOutside('tapped'),
  setBadge: async (badge) => toOutside({ badge }),
}

const dataAddress = (picture: Blob) =>
  new Promise<string>((resolve) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.readAsDataURL(picture)
  })
