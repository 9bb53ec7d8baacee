import type { Observable } from 'rxjs'

/** Whether the store has a newer app, and the way to it. */
export abstract class AppUpdateService {
  /** The latest finding at once; null where there is nothing newer. */
  abstract readonly availableUpdates: Observable<{ required: boolean } | null>
  /** Fetches the newer app while the member goes on. */
  abstract performOptionalUpdate(): Promise<void>
}
