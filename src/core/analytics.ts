/** What a tap or a screen is about, such as a coupon and its id. */
export interface AnalyticsItem {
  type: string
  value?: string | number
}

export interface ScreenAnalyticsInfo {
  screenName: string
  item?: AnalyticsItem
}

export interface AnalyticsClickEvent {
  name: string
  item?: AnalyticsItem
  screen?: ScreenAnalyticsInfo
}

type Tap = Omit<AnalyticsClickEvent, 'name'>

/** Where the member has tapped last, and what that was about: a link that counts is reported with both. */
export const latestTap: { about: Tap } = { about: {} }

interface DisplayTrace {
  stop(): void
}

export interface AnalyticsTrace {
  /** With an error: what was measured has failed. */
  stop(error?: unknown): void
}

/** What the app reports of taps, screens and failures. Never fails; nobody waits for it. */
export abstract class AnalyticsService {
  /** Whatever has no operation of its own, such as "database_encryption_key_reset". */
  abstract logEvent(name: string, parameters?: Readonly<Record<string, unknown>>): Promise<void>
  abstract logClick(click: AnalyticsClickEvent): Promise<void>
  abstract logError(error: unknown): Promise<void>
  /** null: nobody is logged in. */
  abstract setUserId(id: number | null): Promise<void>
  abstract logLogin(method: 'credentials' | 'biometry' | 'social', socialChannel?: string | null): Promise<void>
  abstract logRegistration(method: 'full' | 'quick' | 'social', socialChannel?: string | null): Promise<void>
  abstract logLogOut(reason: { sessionExpired: boolean }): Promise<void>
  abstract setUserProperty(name: string, value: string): Promise<void>
  abstract routeDidPush(screen: ScreenAnalyticsInfo): Promise<void>
  abstract routeDidPop(screen: ScreenAnalyticsInfo): Promise<void>
  /** Measures one thing from now until it stops. */
  abstract createTrace(name: 'app_startup'): Promise<AnalyticsTrace>
  /** Measures how long a screen takes to show its content. */
  abstract createDisplayTrace(screen: ScreenAnalyticsInfo): Promise<DisplayTrace>
}
