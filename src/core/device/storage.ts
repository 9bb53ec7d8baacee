import { deviceException, guarded, retryAsync } from './guarded'
import { type AppLogger, logger } from './logger'
import type { Entries } from './phone'

/** Every preference and the type of its value. They stay on the phone until the app is reset. */
export interface Preferences {
  Locale: string
  VyrProgramCode: string
  CmsProjectAlias: string
  AppMigrationCompleted: boolean
  vyr_instance_version: number
  sessionTrackingId: string
  sessionTrackingTimerCreationDate: number
  /** What the member was about to do when he left the app, as JSON. */
  MediaPickerActionKey: string
  PaymentsActionKey: string
  GooglePayActionKey: string
  PaymentMethodsActionKey: string
  /** An order whose answer hasn't come yet, as JSON. */
  SentOrder: string
  /** What the member spends, until he learns the outcome, as JSON. */
  UnansweredSpending: string
  /** A refuelling that hasn't ended, as JSON. */
  RunningRefueling: string
  /** When the app has sent the member to the partner's page. */
  PartnerPageOpened: number
  TrackingConfigured: boolean
  TrackingAnalytics: boolean
  TrackingCrashes: boolean
  walkthroughCompleted: boolean
  /** What a newcomer has chosen at his registration, until he first logs in. */
  BiometricsWanted: boolean
  SatisfactionSurveyFilledDate: number
  SatisfactionSurveyOmittedDate: number
  [closed: `CustomerProfileCompletionClosed${number}`]: boolean
  [expanded: `MoreMenuGroup_${string}_Expanded`]: boolean
}

/** Every secret; all are texts. */
export type Secret =
  | 'AuthorizationToken'
  | 'AuthorizationUser'
  | 'DatabaseEncryptionKey'
  | 'LogOutBegun'
  | 'VyrCredentialsSaved'
  | 'VyrCredentialsUseBiometrics'
  | 'VyrLocalAuthorizationEnabled'

/** Small values that outlive the app: choices of the member, marks of the start. */
export abstract class PreferencesService {
  abstract get<K extends keyof Preferences>(key: K): Promise<Preferences[K] | null>
  /** null removes the entry. */
  abstract set<K extends keyof Preferences>(key: K, value: Preferences[K] | null): Promise<void>
  abstract clear(): Promise<void>
}

/** The same for secrets: tokens and keys. */
export abstract class KeychainService {
  abstract get(key: Secret): Promise<string | null>
  abstract set(key: Secret, value: string | null): Promise<void>
  abstract clear(): Promise<void>
}

class PreferencesException extends deviceException('PreferencesError') {}
export class KeychainException extends deviceException('KeychainError') {}

export function preferencesIn(entries: Entries): PreferencesService {
  const store = guardedStore(entries, ['preference', 'preferences'], logger('PreferencesService'), PreferencesException)
  return {
    get: async (key) => JSON.parse((await store.get(key)) ?? 'null'),
    set: (key, value) => store.set(key, value === null ? null : JSON.stringify(value)),
    clear: store.clear,
  }
}

export function keychainIn(entries: Entries): KeychainService {
  const log = logger('KeychainService')
  return guardedStore(entries, ['keychain', 'keychain'], log, KeychainException, log.info)
}

/** Three tries for each call, as a phone's store can be busy. No line of the log holds a value. */
function guardedStore(
  entries: Entries,
  [one, all]: readonly [string, string],
  log: AppLogger,
  fail: new (cause: unknown) => Error,
  succeeded = (_line: string) => {},
): Entries {
  const run = async <T>(line: string, call: () => Promise<T>, outcome = (_: T) => '') => {
    const result = await guarded(log, `${line} error`, () => retryAsync(3, 100, call), { fail })
    succeeded(`${line} success${outcome(result)}`)
    return result
  }
  const supplied = (value: string | null) => (value === null ? '' : `: value supplied ${value !== ''}`)
  return {
    get: (key) =>
      run(
        `Get ${one} ${key}`,
        () => entries.get(key),
        (value) => `: value defined ${!!value}`,
      ),
    set: (key, value) =>
      run(
        `${value === null ? 'Remove' : 'Set'} ${one} ${key}`,
        () => entries.set(key, value),
        () => supplied(value),
      ),
    clear: () => run(`Clear ${all}`, () => entries.clear()),
  }
}
