import { map } from 'rxjs'
import { ApiClient, type Client, readItem } from '../../core/network/apiClient'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { endOfMonth } from './months'
import { isOffered, PointsOperationPackage } from './operationPackage'
import {
  type OperationType,
  type PointsOperationRequest,
  PointsOperationResult,
  pointsOperations,
} from './pointsOperation'
import { PointsRefreshService } from './pointsRefreshService'

export class PointsRepository {
  readonly #client: Client
  readonly #balance
  readonly #forecast = listResource(PointsExpirationForecast, () => ({
    client: 'platform',
    path: '/me/points-expiration-forecast',
    query: { expirationDateTo: endOfMonth(1).toISOString() },
    member: true,
  }))

  readonly #packages = listResource(PointsOperationPackage, () => ({
    client: 'platform',
    path: '/me/point-operation-packages',
    member: true,
  }))

  constructor(client: Client = 'platform') {
    this.#client = client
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

  /** What the member can do with points now. */
  watchPackages() {
    return this.#packages.watch().pipe(map((packages) => packages.filter((one) => isOffered(one))))
  }

  refreshPackages() {
    return this.#packages.refresh()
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

  /** Books an operation; `simulate` only tells what it would come to. */
  async submitOperation(
    type: OperationType,
    body: PointsOperationRequest,
    { simulate = false, signal }: { simulate?: boolean; signal?: AbortSignal } = {},
  ) {
    const { data } = await services.get(ApiClient).request({
      client: this.#client,
      method: 'POST',
      path: pointsOperations[type].path,
      query: { simulate: String(simulate) },
      body,
      member: true,
      signal,
    })
    if (!simulate) services.get(PointsRefreshService).refreshAfterOperation(this)
    return readItem(PointsOperationResult, data)
  }
}
