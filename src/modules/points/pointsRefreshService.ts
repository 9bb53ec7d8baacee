import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { TransactionsRepository } from '../transactions/transactionsRepository'
import type { PointsRepository } from './pointsRepository'

/** After an operation with points, fetches anew all that it may have changed. Never fails. */
export class PointsRefreshService {
  async refreshAfterOperation(points: PointsRepository) {
    const customers = services.get(CustomerService)
    await Promise.all([
      points.rereadBalance(),
      points.rereadForecast(),
      customers.rereadCustomer(),
      customers.rereadTier(),
      services.get(TransactionsRepository).rereadTransactions(),
    ])
  }
}
