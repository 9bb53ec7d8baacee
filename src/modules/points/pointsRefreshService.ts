import { ProgressTrackersRepository, VyrProgressTrackerDatabaseModel } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from '../customer/tiers/tiers'
import { Transaction } from '../transactions/transaction'
import { TransactionsRepository } from '../transactions/transactionsRepository'
import { PointsBalance, PointsExpirationForecast } from './balance'
import { PointsRepository } from './pointsRepository'

/** What an operation with points may change. */
export const changedByOperation = [
  PointsBalance,
  PointsExpirationForecast,
  Customer,
  VyrCustomerRecognitionSchemaTierDatabaseModel,
  VyrProgressTrackerDatabaseModel,
  Transaction,
] as const

/** After an operation with points, fetches all of that anew. Never fails. */
export class PointsRefreshService {
  static readonly standard = () => new PointsRefreshService()

  async refreshAfterOperation() {
    const points = services.get(PointsRepository)
    const customers = services.get(CustomerService)
    await Promise.all([
      points.rereadBalance(),
      points.rereadForecast(),
      customers.rereadCustomer(),
      customers.rereadTier(),
      services.get(ProgressTrackersRepository).trackers.reread(),
      services.get(TransactionsRepository).rereadTransactions(),
    ])
  }
}
