import { map } from 'rxjs'
import { spend } from '../../core/changes/spend'
import { ApiClient, type Client, readItem } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { endOfMonth } from './months'
import { isOffered, PointsOperationPackage } from './operationPackage'
import {
  type OperationType,
  type PointsOperationRequest,
  PointsOperationResult,
  pointsOperations,
} from './pointsOperation'
import { changedByOperation, PointsRefreshService } from './pointsRefreshService'

export class PointsRepository {
  static readonly standard = () => new PointsRepository(services.get(MembersBackEnd).client)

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

  /** What an operation would come to. */
  simulateOperation(type: OperationType, body: PointsOperationRequest, signal: AbortSignal) {
    return this.#send(type, body, { simulate: 'true' }, signal)
  }

  submitOperation(type: OperationType, body: PointsOperationRequest) {
    return spend({
      name: `points operation ${type} ${JSON.stringify(body)}`,
      send: () => this.#send(type, body, { simulate: 'false' }),
      changes: changedByOperation,
      reread: () => services.get(PointsRefreshService).refreshAfterOperation(),
      unclear: t('points.operations.unclear'),
    })
  }

  async #send(type: OperationType, body: PointsOperationRequest, query: { simulate: string }, signal?: AbortSignal) {
    const { path } = pointsOperations[type]
    const call = { client: this.#client, method: 'POST', path, query, body, member: true, signal } as const
    return readItem(PointsOperationResult, (await services.get(ApiClient).request(call)).data)
  }
}
