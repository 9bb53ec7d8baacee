import { map } from 'rxjs'
import { change } from '../../core/changes/change'
import { rereadForMinute } from '../../core/changes/spendingNotes'
import { DatabaseService } from '../../core/database/database'
import { type DatabaseQuery, evaluate } from '../../core/database/query'
import { isRefusal } from '../../core/errors'
import { ApiClient } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { Order } from './order'

/** The rewards that the member has ordered. */
export class OrdersRepository {
  static readonly standard = () => new OrdersRepository()

  readonly #orders = listResource(Order, () => ({ client: 'platform', path: '/me/orders', member: true }))
  readonly #order = itemResource(Order, (id) => ({ client: 'platform', path: path`/me/orders/${id}`, member: true }))

  watchOrders(query?: DatabaseQuery<Order>) {
    return this.#orders.watch().pipe(map((all) => evaluate(Order, all, query)))
  }

  watchOrder(id: number) {
    return this.#order.watch(id)
  }

  /** As they are now. */
  freshOrders() {
    return this.#orders.fresh(undefined)
  }

  /** With all that is known of it, as it is now. */
  async freshOrder(id: number) {
    await this.#order.refresh(id)
    return services.get(DatabaseService).getById(Order, id)
  }

  refreshOrders() {
    return this.#orders.refresh()
  }

  refreshOrder(id: number) {
    return this.#order.refresh(id)
  }

  /** After something that may have changed them. Never fails. */
  rereadOrders() {
    return this.#orders.reread()
  }

  async countOrders(query?: DatabaseQuery<Order>) {
    await this.#orders.refreshIfOld()
    return services.get(DatabaseService).countQuery(Order, query)
  }

  /** Takes an order back, and with it come the points. */
  async cancelOrder(id: number) {
    const call = {
      client: 'platform',
      method: 'POST',
      path: path`/me/orders/orderId=${id}/cancel`,
      member: true,
    } as const
    const isCancelled = ({ status }: Order) => status === 'CL'
    try {
      await change({
        model: Order,
        resource: this.#order,
        key: id,
        send: () =>
          services
            .get(ApiClient)
            .request(call)
            .catch(async (error) => {
              // A browser may have sent it again by itself: the second one is refused.
              const order = isRefusal(error) && (await this.freshOrder(id).catch(() => null))
              if (!order || !isCancelled(order)) throw error
            }),
        isDone: isCancelled,
      })
    } catch (error) {
      // It may be carried out late: the page shows it then, and the points are back.
      if (!isRefusal(error))
        rereadForMinute(async () => {
          await this.#order.reread(id)
          await this.#rereadPoints()
        })
      throw error
    }
    this.#rereadPoints()
  }

  /** Never fails. */
  async rereadAfterPayment(id: number) {
    await this.#order.reread(id)
    this.#rereadPoints()
  }

  #rereadPoints() {
    return services.get(PointsRefreshService).refreshAfterOperation()
  }
}
