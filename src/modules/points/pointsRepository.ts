import { firstValueFrom } from 'rxjs'
import type { Client } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { endOfMonth } from './months'

export class PointsRepository {
  static readonly standard = () => new PointsRepository(services.get(MembersBackEnd).client)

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
      complete(answer: { totalPointBalance?: unknown }) {
        // No number is no zero: the last one holds.
        if ((answer.totalPointBalance ?? null) === null) throw new TypeError('No balance')
        return answer
      },
    }))
  }

  watchBalance() {
    return this.#balance.watch()
  }

  refreshBalance() {
    return this.#balance.refresh()
  }

  /** All points as they are now, not as they were stored. */
  async currentTotal() {
    await this.#balance.refresh()
    return (await firstValueFrom(this.#balance.watch()))?.totalPointsBalance ?? 0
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

  rereadForecast() {
    return this.#forecast.reread()
  }
}
