import { map } from 'rxjs'
import { activeNowQuery, and, equalTo, evaluate } from '../../core/database/query'
import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Lottery } from './lottery'

export class LotteriesRepository {
  readonly #lotteries

  /** `client`: the back end that knows the members. */
  constructor(client: Client = 'platform') {
    this.#lotteries = listResource(Lottery, () =>
      services.get(VyrAuthorizationService).isAuthorized
        ? { client, path: '/me/lotteries', member: true }
        : { client: 'platform', path: '/lotteries' },
    )
  }

  /** Those that run now, for whoever has agreed to the terms; the one that ends first comes first. */
  watchRunning() {
    return this.#lotteries.watch().pipe(
      map((all) =>
        evaluate(Lottery, all, {
          filter: and(activeNowQuery().filter!, equalTo('consentBased', true)),
          sort: [
            ['endDate', 'asc'],
            ['name', 'asc'],
          ],
        }),
      ),
    )
  }

  refreshLotteries() {
    return this.#lotteries.refresh()
  }
}
