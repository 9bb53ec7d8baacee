import { map } from 'rxjs'
import { spend } from '../../core/changes/spend'
import { isRefusal } from '../../core/errors'
import { formatPrice } from '../../core/format/price'
import { ApiClient, type Client, readItem } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { waitBriefly } from '../../core/waitBriefly'
import { isOffered, PointsOperationPackage } from './operationPackage'
import {
  type OperationType,
  type PointsOperationRequest,
  PointsOperationResult,
  pointsOperations,
} from './pointsOperation'
import { changedByOperation, PointsRefreshService } from './pointsRefreshService'
import { PointsRepository } from './pointsRepository'

/** What the member can buy, send on or prolong with points. */
export class PointsOperationsRepository {
  static readonly standard = () => new PointsOperationsRepository(services.get(MembersBackEnd).client)

  readonly #client: Client
  readonly #packages = listResource(PointsOperationPackage, () => ({
    client: 'platform',
    path: '/me/point-operation-packages',
    member: true,
  }))

  constructor(client: Client) {
    this.#client = client
  }

  /** Those that are offered now. */
  watchPackages() {
    return this.#packages.watch().pipe(map((packages) => packages.filter((one) => isOffered(one))))
  }

  refreshPackages() {
    return this.#packages.refresh()
  }

  /** What an operation would come to. */
  simulateOperation(type: OperationType, body: PointsOperationRequest, signal: AbortSignal) {
    return this.#send(type, body, { simulate: 'true' }, signal)
  }

  /** `price`: in points, as the member has read it. */
  submitOperation(type: OperationType, body: PointsOperationRequest, price: number) {
    const total = () => services.get(PointsRepository).currentTotal()
    return spend({
      name: `points operation ${type} ${JSON.stringify(body)}`,
      before: async () => (price > 0 ? waitBriefly(total()) : undefined),
      send: (had) =>
        this.#send(type, body, { simulate: 'false' }).catch(async (error) => {
          // For a browser's second try the points may be missing that its first one has taken.
          const has = had !== undefined && isRefusal(error) ? await waitBriefly(total()) : undefined
          if (has === undefined || had! - has !== price) throw error
          return new PointsOperationResult({ points: price })
        }),
      async repeated(had, { moneyAmount }) {
        // With money due nothing is booked yet.
        const spent = moneyAmount ? 0 : had - (await total())
        if (spent < 2 * price) return null
        return t('points.operations.repeated', {
          price: formatPrice([{ points: price }]),
          points: formatPrice([{ points: spent }]),
        })
      },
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
