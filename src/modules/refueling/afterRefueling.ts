import { markModelsStale } from '../../core/network/resource'
import { services } from '../../core/services'
import { ExtCouponDatabaseModel } from '../coupons/coupon'
import { Offer } from '../offers/offer'
import { changedByOperation, PointsRefreshService } from '../points/pointsRefreshService'
import { Stamp } from '../stamps/stamp'
import { PendingRefueling } from './pendingRefueling'
import type { Refueling } from './refueling'
import { RefuelingTransaction } from './refuelingTransaction'

/**
 * What one may have changed that has ended: the points come anew, the rest counts as old. Whoever puts the phone away as soon
 * as he reads that it has ended finds it all the same the next time. Never fails.
 */
export async function refreshAfterRefueling({ status }: Pick<Refueling, 'status'>) {
  const isPaid = status === 'FINISHED'
  // What he has bought may have brought a stamp, or an offer further.
  const bought = isPaid ? [...changedByOperation, Stamp, Offer] : []
  const changed = [PendingRefueling, RefuelingTransaction, ExtCouponDatabaseModel, ...bought]
  await markModelsStale(changed).catch(() => undefined)
  if (isPaid) services.get(PointsRefreshService).refreshAfterOperation()
}
