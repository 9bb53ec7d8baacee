import { deviceException } from './guarded'

export class AppUpdateException extends deviceException('AppUpdateError') {}

/** The store that the app came from. */
export interface AppStore {
  /** Whether it has a newer app for this phone. */
  hasUpdate(): Promise<boolean>
  /** Its own page over the app, which installs the newer one. The member can close it. */
  updateNow(): Promise<void>
  /** Fetches the newer app while the member goes on. Answers whether it waits to be installed. */
  fetchUpdate(): Promise<boolean>
  installUpdate(): Promise<void>
  /** Asks the member for a rating, if the store thinks it is time. Answers false where it can't. */
  requestReview(): Promise<boolean>
  /** Only where test builds come from: the public stores know no testers. */
  testers?: TesterAccounts
}

export interface TesterAccounts {
  /** Whether this build is only for testers who have logged in. */
  isRequired(): Promise<boolean>
  isSignedIn(): Promise<boolean>
  signIn(): Promise<void>
  signOut(): Promise<void>
}
