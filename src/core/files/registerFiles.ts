import { filter } from 'rxjs'
import { clearing } from '../database/database'
import type { BoundTo } from '../database/model'
import { isAffected } from '../database/scope'
import type { Services } from '../services'
import type { CachedFileStore } from './cachedFileStore'

/** A store whose files go when what they are bound to changes, also those that an earlier run of the app has left. */
export function registerFiles(
  services: Services,
  Store: new () => CachedFileStore,
  boundTo: BoundTo | readonly BoundTo[],
) {
  services.lazy(Store, () => new Store())
  clearing.pipe(filter((change) => isAffected(change, boundTo))).subscribe(() => services.get(Store).removeAll())
}
