import { catchError, EMPTY, filter, map, type Observable, pairwise } from 'rxjs'
import { services } from '../services'
import { deviceException } from './guarded'
import { logger } from './logger'
import type { Connection, Phone } from './phone'

const log = logger('NetworkConnectivityService')

class NetworkConnectivityException extends deviceException('NetworkConnectivityError') {}

const internet: readonly Connection[] = ['mobile', 'wifi', 'ethernet', 'vpn']

/** Bluetooth alone reaches no internet, whatever else is reported as "other". */
export const isConnected = (kinds: readonly Connection[]) =>
  kinds.some((kind) => internet.includes(kind)) || (kinds.includes('other') && !kinds.includes('bluetooth'))

export class NetworkConnectivityService {
  readonly #phone: Pick<Phone, 'connections'>
  constructor(phone: Pick<Phone, 'connections'>) {
    this.#phone = phone
  }

  /** Whether the phone can reach the internet: now, then at each change. */
  watchConnectivity() {
    return this.#phone.connections.pipe(
      map(isConnected),
      catchError((error) => {
        log.severe('Network connectivity watch error', error)
        throw new NetworkConnectivityException(error)
      }),
    )
  }
}

/** Each time that the phone can reach the internet again. */
export const networkReturns = (): Observable<unknown> =>
  services
    .find(NetworkConnectivityService)
    ?.watchConnectivity()
    .pipe(
      pairwise(),
      filter(([before, now]) => !before && now),
      catchError(() => EMPTY),
    ) ?? EMPTY
