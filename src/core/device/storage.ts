/** Small texts that outlive the app: choices of the member, marks of the start. */
export abstract class PreferencesService {
  abstract get(key: string): Promise<string | null>
  /** null removes the entry. */
  abstract set(key: string, value: string | null): Promise<void>
  abstract clear(): Promise<void>
}

/** The same for secrets: tokens and keys. */
export abstract class KeychainService {
  abstract get(key: string): Promise<string | null>
  abstract set(key: string, value: string | null): Promise<void>
  abstract clear(): Promise<void>
}
