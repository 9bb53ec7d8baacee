import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { VyrProgressTrackerDatabaseModel } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { CmsNavigationDatabaseModel } from '../cms/navigations'
import { Customer } from '../customer/customer'
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from '../customer/tiers/tiers'
import { PointsBalance } from '../points/balance'
import { PendingRefueling } from '../refueling/pendingRefueling'

const models = [
  DatabaseUpdateDatabaseModel,
  CmsNavigationDatabaseModel,
  Customer,
  PointsBalance,
  VyrProgressTrackerDatabaseModel,
  VyrCustomerRecognitionSchemaTierDatabaseModel,
  PendingRefueling,
]
/** From then on home shows its skeletons. */
const longest = 1000

/** Reads together what home shows first, so that its first look has all of it. Never fails. */
export async function readHome() {
  const reading = models.map(async (model) => services.get(DatabaseService).getByQuery<unknown>(model))
  await Promise.race([Promise.allSettled(reading), new Promise((resolve) => setTimeout(resolve, longest))])
}
