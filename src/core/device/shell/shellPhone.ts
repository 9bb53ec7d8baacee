/*
 * Fits Capacitor's plugins to the Phone that the app knows: it renames fields, unwraps results,
 * and turns a plugin's failures into answers or exceptions that the app understands. Larger parts
 * come from the neighbouring modules and are only put in place here. Loading it already acts on
 * the phone, as it takes over Android's back gesture and empties the folder for handed-over files.
 * It keeps two things between calls: the brightness to give back, and the plugins registered by
 * channel.
 */
import { BiometricAuth, BiometryError, BiometryErrorType, BiometryType } from '@aparajita/capacitor-biometric-auth'
import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { Browser } from '@capacitor/browser'
import { CapacitorException, ExceptionCode, registerPlugin } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { FileViewer } from '@capacitor/file-viewer'
import { Haptics, NotificationType } from '@capacitor/haptics'
import { type ConnectionStatus, Network } from '@capacitor/network'
import { Preferences } from '@capacitor/preferences'
import { PrivacyScreen } from '@capacitor/privacy-screen'
import { Share } from '@capacitor/share'
import { ScreenBrightness } from '@capacitor-community/screen-brightness'
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import { defer, map, merge } from 'rxjs'
import {
  type BiometricKind,
  type Channel,
  type Connection,
  MissingPluginException,
  type Phone,
  UnlockException,
} from '../phone'
import { isAndroid } from './isAndroid'
import { events } from './shellEvents'
import { deleteFiles, forgetHandedOver, handOver } from './shellFiles'
import { shellKeychain } from './shellKeychain'
import { shellMeasuring } from './shellMeasuring'
import { shellPhotos } from './shellPhotos'
import { shellPositions } from './shellPositions'
import { shellNotifications, shellPush } from './shellPush'
import { shellRemoteConfig } from './shellRemoteConfig'
import { shellStore } from './shellStore'

// Android leaves it to the app what its back gesture does. On the first page it leads out, as everywhere.
if (isAndroid()) App.addListener('backButton', ({ canGoBack }) => (canGoBack ? history.back() : App.minimizeApp()))
// Not awaited, and it needs no catch here: forgetHandedOver swallows its own failure, such as a
// folder that doesn't exist yet.
forgetHandedOver()

/** The phone behind the stores' shells. */
export const shellPhone: Phone = {
  preferences: {
    get: async (key) => (await Preferences.get({ key })).value,
    // Null means remove, so that a later get answers null again and not the text "null".
    set: (key, value) => (value === null ? Preferences.remove({ key }) : Preferences.set({ key, value })),
    clear: () => Preferences.clear(),
  },
  keychain: shellKeychain,
  lifecycle: merge(
    events<void>((take) => App.addListener('pause', take)).pipe(map(() => 'paused' as const)),
    events<void>((take) => App.addListener('resume', take)).pipe(map(() => 'resumed' as const)),
  ),
  connections: merge(
    defer(() => Network.getStatus()),
    events<ConnectionStatus>((take) => Network.addListener('networkStatusChange', take)),
  ).pipe(map((status) => [connection(status)])),
  links: events<{ url: string }>((take) => App.addListener('appUrlOpen', take)).pipe(map(({ url }) => url)),
  measuring: shellMeasuring,
  remoteConfig: shellRemoteConfig,
  push: shellPush,
  notifications: shellNotifications,
  store: shellStore,
  photos: shellPhotos,
  positions: shellPositions,

  app: async () => {
    const { id, ...info } = await App.getInfo()
    return { bundleId: id, ...info }
  },
  device: async () => {
    const [{ identifier }, info] = await Promise.all([Device.getId(), Device.getInfo()])
    return {
      name: info.name,
      manufacturer: info.manufacturer,
      model: info.model,
      systemName: info.platform === 'ios' ? 'iOS' : 'Android',
      systemVersion: info.osVersion,
      deviceId: identifier,
    }
  },
  screenSize: () => screen,

  giveFeedback: (kind) => Haptics.notification({ type: feedbacks[kind] }),
  brightness: async () => (await ScreenBrightness.getBrightness()).brightness,
  setBrightness,
  hideContent: async (hidden) => {
    const { success } = await (hidden
      ? PrivacyScreen.enable({ ios: { blurEffect: 'light' } })
      : PrivacyScreen.disable())
    return success
  },

  mayOpen: () => true,
  openInAppBrowser: async (url) => {
    await Browser.open({ url })
    return true
  },
  // iOS fails where none is open, as after a log-in in the private window.
  closeInAppBrowser: () => Browser.close().catch(() => undefined),
  openOutside: async (url) => (await AppLauncher.openUrl({ url })).completed,
  canOpen: async (url) => (await AppLauncher.canOpenUrl({ url })).value,
  openAppSettings: async () => {
    const settings = { optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App }
    return (await NativeSettings.open(settings)).status
  },
  // Handing over empties the folder first, so a file opened or shared earlier is gone once the
  // next one comes.
  openFile: async (file) => {
    await FileViewer.openDocumentFromLocalPath({ path: await handOver(file) })
    return true
  },
  forgetEarlierApp: async () => {
    // The other plugins find only what bears the names that they give.
    await plugin('com.quorvan.app_info.plugin').forgetEarlierApp!({})
    // Comes last: if the plugin fails, the call ends there and the files stay. It empties the
    // app's data and cache folders, not just the one for handed-over files.
    await deleteFiles()
  },
  share: async (content) => {
    try {
      // A file has to be written out first, as other apps can read an address but not an object of
      // this page.
      await Share.share('file' in content ? { files: [await handOver(content.file)] } : content)
      return true
    } catch (error) {
      // The plugin tells this case by its text alone, so the comparison must match it exactly.
      if (error instanceof Error && error.message === 'Share canceled') return false
      throw error
    }
  },

  locks: async () => {
    const { biometryTypes, deviceIsSecure } = await BiometricAuth.checkBiometry()
    // Types without an entry in the table below drop out, so the list may be empty although the
    // phone has a lock.
    return { biometrics: biometryTypes.flatMap((type) => biometrics[type] ?? []), secured: deviceIsSecure }
  },
  unlock: async (reason) => {
    try {
      // Without a title, Android's dialog names one way to unlock, in English, whatever the phone has.
      const text = isAndroid() ? { androidTitle: reason } : { reason }
      // Lets the phone's own code or pattern do as well, for members without biometrics.
      await BiometricAuth.authenticate({ ...text, allowDeviceCredential: true })
      return true
    } catch (error) {
      // An error of another kind counts as none, which is in neither table, and so ends as
      // "other".
      const code = error instanceof BiometryError ? error.code : BiometryErrorType.none
      // Giving up is an answer, false; whatever else keeps the member from unlocking is thrown
      // with its reason.
      if (givenUp.includes(code)) return false
      throw new UnlockException(refusals[code] ?? 'other', error)
    }
  },
  invoke: async <T>(channel: Channel, method: string, args: object = {}) => {
    try {
      // Our own plugins wrap their result in an object with a value. A method that answers nothing
      // gives undefined.
      return (await plugin(channel)[method]!(args))?.value as T
    } catch (error) {
      // Tells a plugin or method that this phone lacks from one that ran and failed; the latter's
      // error goes on unchanged.
      if (error instanceof CapacitorException && error.code === ExceptionCode.Unimplemented)
        throw new MissingPluginException(channel, { cause: error })
      throw error
    }
  },
}

const feedbacks = {
  success: NotificationType.Success,
  warning: NotificationType.Warning,
  error: NotificationType.Error,
}

const biometrics: { [type in BiometryType]?: BiometricKind } = {
  [BiometryType.touchId]: 'fingerprint',
  [BiometryType.fingerprintAuthentication]: 'fingerprint',
  [BiometryType.faceId]: 'face',
  [BiometryType.faceAuthentication]: 'face',
  [BiometryType.irisAuthentication]: 'face',
}

const givenUp = [BiometryErrorType.userCancel, BiometryErrorType.systemCancel, BiometryErrorType.appCancel]
const refusals: { [code in BiometryErrorType]?: 'notConfigured' | 'locked' } = {
  [BiometryErrorType.biometryNotEnrolled]: 'notConfigured',
  [BiometryErrorType.passcodeNotSet]: 'notConfigured',
  [BiometryErrorType.noDeviceCredential]: 'notConfigured',
  [BiometryErrorType.biometryLockout]: 'locked',
}

const kinds = { wifi: 'wifi', cellular: 'mobile', none: 'none', unknown: 'other' } as const
/**
 * Whether there is a connection decides first: connected false with type "wifi" is still "none".
 */
const connection = ({ connected, connectionType }: ConnectionStatus): Connection =>
  connected ? kinds[connectionType] : 'none'

// A phone has no word for "as the system has it" that all understand: we give back what we found.
let before: number | undefined
/**
 * Null gives back the brightness from before. With the screen at 0.3, the calls 1, 1, null
 * remember 0.3 once and end at 0.3. Null without an earlier value changes nothing.
 */
async function setBrightness(value: number | null) {
  if (value !== null) before ??= (await ScreenBrightness.getBrightness()).brightness
  else if (before === undefined) return
  await ScreenBrightness.setBrightness({ brightness: value ?? before! })
  // Forgotten only after the phone has taken it, so a failed attempt can be repeated.
  if (value === null) before = undefined
}

type NativePlugin = Record<string, (args: object) => Promise<{ value?: unknown } | undefined>>
const plugins = new Map<Channel, NativePlugin>()
/**
 * Registers each channel once, as Capacitor warns about a second time. Must not become async: what
 * registerPlugin returns answers to any method name, so a promise would take it for another
 * promise and call its "then".
 */
function plugin(channel: Channel) {
  const made = plugins.get(channel) ?? registerPlugin<NativePlugin>(channel)
  plugins.set(channel, made)
  return made
}
