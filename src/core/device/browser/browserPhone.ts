import { fromEvent, map, merge, startWith } from 'rxjs'
import { name, version } from '../../../../package.json'
import { AppStoreLookupConfig } from '../../configuration'
import { services } from '../../services'
import { buildNumber } from '../buildNumber'
import { isAtTap, openOutside } from '../openOutside'
import { MissingPluginException, type Phone, type Shared, UnlockException } from '../phone'
import { browserMeasuring } from './browserMeasuring'
import { browserPhotos } from './browserPhotos'
import { browserPositions } from './browserPositions'
import { browserNotifications, browserPush } from './browserPush'
import { browserRemoteConfig } from './browserRemoteConfig'
import { browserKeychain, browserPreferences } from './browserStorage'
import { browserView } from './browserView'

const vibrations = { success: [30], warning: [30, 60, 30], error: [60, 60, 60, 60, 60] }

/** As far as a browser can; where it can't, it answers what a phone without the facility would. */
export const browserPhone: Phone = {
  preferences: browserPreferences,
  keychain: browserKeychain,
  lifecycle: fromEvent(document, 'visibilitychange').pipe(map(() => (document.hidden ? 'paused' : 'resumed'))),
  connections: merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(
    startWith(null),
    map(() => [navigator.onLine ? 'other' : 'none']),
  ),
  links: browserView.links,
  measuring: browserMeasuring,
  remoteConfig: browserRemoteConfig,
  push: browserPush,
  notifications: browserNotifications,
  photos: browserPhotos,
  positions: browserPositions,
  // A browser has the newest app with each reload.
  store: {
    hasUpdate: async () => false,
    updateNow: async () => {},
    fetchUpdate: async () => false,
    installUpdate: async () => {},
    requestReview,
  },

  app: async () => ({
    bundleId: name,
    name: document.title,
    version,
    build: String(buildNumber(version)),
  }),
  device: async () => ({ model: navigator.userAgent, deviceId: await deviceId() }),
  // A browser's window is the phone, whatever its size.
  screenSize: () => ({ width: 0, height: 0 }),

  giveFeedback: async (kind) => {
    // Before the first tap the browser refuses, and says so in the console.
    if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(vibrations[kind])
  },
  brightness: async () => 1,
  setBrightness: async () => {},
  hideContent: async () => false,

  mayOpen: isAtTap,
  openInAppBrowser: (url) => openOutside(() => browserView.open(url)),
  closeInAppBrowser: async () => browserView.close(),
  openOutside: (url) =>
    openOutside(() => follow({ href: url, target: url.startsWith('http') ? '_blank' : '', rel: 'noopener' })),
  // A browser doesn't say which apps there are.
  canOpen: async () => false,
  openAppSettings: async () => false,
  openFile: async (file) => save(file),
  forgetEarlierApp: async () => {},
  share: (content) => openOutside(() => share(content)),

  locks: async () => ({ biometrics: [], secured: false }),
  unlock: async () => {
    throw new UnlockException('notConfigured')
  },
  invoke: async (channel) => {
    throw new MissingPluginException(channel)
  },
}

/** Google's store, whose page takes the stars elsewhere, has nothing for an iPhone. */
async function requestReview() {
  if (!/iPhone|iPad/.test(navigator.userAgent)) return false
  const { appleId } = services.get(AppStoreLookupConfig)
  if (appleId) await browserPhone.openOutside(`https://apps.apple.com/app/id${appleId}?action=write-review`)
  return true
}

/** A browser has none of its own: a random one tells this installation from others until the app is reset. */
async function deviceId() {
  const entry = 'DeviceId'
  const known = await browserPreferences.get(entry)
  if (known) return known
  const made = crypto.randomUUID()
  await browserPreferences.set(entry, made)
  return made
}

function follow(link: Partial<HTMLAnchorElement>) {
  Object.assign(document.createElement('a'), link).click()
  return true
}

function save(file: File) {
  const href = URL.createObjectURL(file)
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
  return follow({ href, download: file.name })
}

async function share(content: Shared) {
  const data = 'file' in content ? { files: [content.file] } : content
  // On a computer the member has the file then, and can send it himself; words begin a mail.
  if (!navigator.canShare?.(data))
    return 'file' in content
      ? save(content.file)
      : follow({ href: `mailto:?body=${encodeURIComponent('text' in content ? content.text : content.url)}` })
  try {
    await navigator.share(data)
    return true
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return false
    throw error
  }
}
