import { FirebaseSettings } from '../../configuration'
import { services } from '../../services'
import type { LocalNotifications, PushMessages } from '../push'
import { fromOutside, toOutside } from './browserOutside'
import { browserPreferences as preferences } from './browserStorage'

const key = 'PushToken'

export const browserPush: PushMessages = {
  async token() {
    // Nothing but the sandbox's desk sends messages to a browser.
    if (services.get(FirebaseSettings).webAddress !== '/outside') return undefined
    const token = (await preferences.get(key)) ?? crypto.randomUUID()
    await preferences.set(key, token)
    return token
  },
  deleteToken: () => preferences.set(key, null),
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
