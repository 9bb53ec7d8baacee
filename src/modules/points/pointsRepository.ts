import type { Client } from '../../core/network/apiClient'
import { itemResource, listResource } from '../../core/network/resource'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { endOfMonth } from './months'

export class PointsRepository {
  readonly #balance
  readonly #forecast = listResource(PointsExpirationForecast, () => ({
    client: 'platform',
    path: '/me/points-expiration-forecast',
    query: { expirationDateTo: endOfMonth(1).toISOString() },
    member: true,
  }))

  constructor(client: Client = 'platform') {
    this.#balance = itemResource(PointsBalance, (_: void) => ({
      client,
      path: '/me/balances',
      member: true,
      // Without a card there are no points, which is no error.
      none: ['NOT_FOUND', 'IDENTIFIER_NOT_ASSIGNED'],
    }))
  }

  watchBalance() {
    return this.#balance.watch()
  }

  refreshBalance() {
    return this.#balance.refresh()
  }

  /** After something that has changed it. Never fails. */
  rereadBalance() {
    return this.#balance.reread()
  }

  /** What expires by the end of next month. */
  watchForecast() {
    return this.#forecast.watch()
  }

  refreshForecast() {
    return this.#forecast.refresh()
  }
}
