import type { Observable } from 'rxjs'
import { AppException } from '../errors'
import type { AppInfo } from './appInfo'
import type { AppStore } from './appStore'
import type { DeviceInfo } from './deviceInfo'
import type { Measuring } from './measuring'
import type { Photos } from './pickPhoto'
import type { Positions } from './positions'
import type { LocalNotifications, PushMessages } from './push'
import type { RemoteConfig } from './remoteConfig'

/** Texts that stay when the app ends; null removes one. */
export interface Entries {
  get(key: string): Promise<string | null>
  set(key: string, value: string | null): Promise<void>
  clear(): Promise<void>
}

export type Feedback = 'success' | 'warning' | 'error'
export type Connection = 'mobile' | 'wifi' | 'ethernet' | 'vpn' | 'bluetooth' | 'other' | 'none'
export type Shared = { text: string } | { url: string } | { file: File }

export type BiometricKind = 'face' | 'fingerprint' | 'other'

export type Channel =
  | 'com.quorvan.app_info.plugin'
  | 'com.quorvan.private_browser.plugin'
  | 'com.quorvan.biometric_storage.plugin'
  | 'com.quorvan.token_refresh.plugin'
  | 'com.quorvan.localization.plugin'
  | 'com.quorvan.received_code.plugin'

export class MissingPluginException extends AppException {}

/** For what some kinds of phone do without. */
export function ignoreMissing(error: unknown) {
  if (!(error instanceof MissingPluginException)) throw error
}

/** Why the phone didn't ask the member: nothing to unlock it with, or too many wrong tries. */
export class UnlockException extends AppException {
  readonly reason: 'notConfigured' | 'locked' | 'other'
  constructor(reason: UnlockException['reason'], cause?: unknown) {
    super(`Unlock: ${reason}`, { cause })
    this.reason = reason
  }
}

/**
 * What the phone itself does, in one place for each kind of phone: `browserPhone`, `shellPhone`.
 * Features ask the services that stand on it.
 */
export abstract class Phone {
  abstract readonly preferences: Entries
  abstract readonly keychain: Entries
  abstract readonly lifecycle: Observable<'paused' | 'resumed'>
  /** The present kinds at once, then each change. */
  abstract readonly connections: Observable<readonly Connection[]>
  /** The link that opened the app, and each that comes back to it. */
  abstract readonly links: Observable<string>

  abstract readonly measuring: Measuring
  abstract readonly remoteConfig: RemoteConfig
  abstract readonly push: PushMessages
  abstract readonly notifications: LocalNotifications
  abstract readonly store: AppStore
  abstract readonly photos: Photos
  abstract readonly positions: Positions

  abstract app(): Promise<Omit<AppInfo, 'buildSignature'>>
  abstract device(): Promise<DeviceInfo>
  /** In logical pixels. */
  abstract screenSize(): { width: number; height: number }

  abstract giveFeedback(kind: Feedback): Promise<void>
  /** Of the app's own window, from 0 to 1. */
  abstract brightness(): Promise<number>
  /** null: as the system has it. */
  abstract setBrightness(value: number | null): Promise<void>
  /** Hides the app's content in the task switcher and from screenshots. Answers whether it could. */
  abstract hideContent(hidden: boolean): Promise<boolean>

  /** Whether it lets the app open something that the member hasn't asked for by a tap. */
  abstract mayOpen(): boolean
  /** These answer whether something opened. */
  abstract openInAppBrowser(url: string): Promise<boolean>
  abstract openOutside(url: string): Promise<boolean>
  /** Whether an app is there that opens this link. */
  abstract canOpen(url: string): Promise<boolean>
  /** The system's settings of this app, such as what it may use. */
  abstract openAppSettings(): Promise<boolean>
  abstract openFile(file: File): Promise<boolean>
  /** Removes the secrets, preferences and files of an earlier generation of the app, and all of this one. */
  abstract forgetEarlierApp(): Promise<void>
  abstract closeInAppBrowser(): Promise<void>
  /** Answers false when the member chose nobody to share with. */
  abstract share(content: Shared): Promise<boolean>

  /** What the member can unlock the phone with. */
  abstract locks(): Promise<{ biometrics: readonly BiometricKind[]; secured: boolean }>
  /** The phone's own dialog, where its code counts too. Answers false when the member gave up. */
  abstract unlock(reason: string): Promise<boolean>

  /** Asks one of the app's own native plugins. Throws `MissingPluginException` where there is none. */
  abstract invoke<T>(channel: Channel, method: string, args?: object): Promise<T | null>
}
