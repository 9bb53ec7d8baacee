import type { Observable } from 'rxjs'
import type { AppInfo } from './appInfo'
import type { DeviceInfo } from './deviceInfo'

/** Texts that stay when the app ends; null removes one. */
export interface Entries {
  get(key: string): Promise<string | null>
  set(key: string, value: string | null): Promise<void>
  clear(): Promise<void>
}

export type Feedback = 'success' | 'warning' | 'error'
export type Connection = 'mobile' | 'wifi' | 'ethernet' | 'vpn' | 'bluetooth' | 'other' | 'none'
export type Shared = { text: string } | { url: string } | { file: File }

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

  abstract app(): Promise<Omit<AppInfo, 'buildSignature'>>
  abstract buildSignature(): Promise<string | null>
  abstract device(): Promise<DeviceInfo>
  /** In logical pixels. */
  abstract screenSize(): { width: number; height: number }
  abstract hasHinge(): Promise<boolean>
  /** The phone has Huawei's services instead of Google's. */
  abstract hasHuaweiServices(): Promise<boolean>

  abstract giveFeedback(kind: Feedback): Promise<void>
  /** Of the app's own window, from 0 to 1. */
  abstract brightness(): Promise<number>
  /** null: as the system has it. */
  abstract setBrightness(value: number | null): Promise<void>
  /** Hides the app's content in the task switcher and from screenshots. Answers whether it could. */
  abstract hideContent(hidden: boolean): Promise<boolean>

  /** These four answer whether something opened. */
  abstract openInAppBrowser(url: string): Promise<boolean>
  abstract openPrivateBrowser(url: string): Promise<boolean>
  abstract openOutside(url: string): Promise<boolean>
  abstract openFile(file: File): Promise<boolean>
  abstract closeInAppBrowser(): Promise<void>
  abstract closePrivateBrowser(): Promise<void>
  /** Answers false when the member chose nobody to share with. */
  abstract share(content: Shared): Promise<boolean>
}
