import { catchError, combineLatest, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs'
import { ProgressTrackersRepository, type VyrProgressTrackerDatabaseModel } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { currentTier, customerTiers, type VyrCustomerRecognitionSchemaTierDatabaseModel } from '../customer/tiers/tiers'
import type { PointsBalance } from '../points/balance'
import { PointsRepository } from '../points/pointsRepository'

/** null: there is none yet; undefined: nobody knows, for it couldn't be fetched; "coming": its place waits for it. */
type Known<T> = T | null | undefined | 'coming'

/** Where the member stands. */
export interface Recognition {
  customer: Customer | null
  tracker: Known<VyrProgressTrackerDatabaseModel>
  tier: Known<VyrCustomerRecognitionSchemaTierDatabaseModel>
  balance: Known<PointsBalance>
}

const known = <T>(value: Observable<T>): Observable<Known<T>> =>
  sideValue(value.pipe(catchError(() => of(undefined))), 'coming')

const trackers = () => services.get(ProgressTrackersRepository).tracker

/** `code` names the tracker that counts towards the member's tier. What can't be fetched leaves the rest as it is. */
export function watchRecognition(code: string): Observable<Recognition> {
  const customers = services.get(CustomerService)
  const tracked = (code ? trackers().watch(code) : of(null)).pipe(
    catchError(() => of(null)),
    switchMap((tracker) => {
      const schema = tracker?.recognitionSchemaCode
      // Without a tracker the programme's own scheme says it.
      const tier = schema
        ? customers.watchSchemaTiers(schema).pipe(map(currentTier))
        : customers.watchTier().pipe(map(({ current }) => current))
      return combineLatest({ tracker: of(tracker), tier: known(tier) })
    }),
  )
  return combineLatest([
    sideValue(tracked, { tracker: 'coming', tier: 'coming' } as const),
    customers.watchCustomer(),
    known(services.get(PointsRepository).watchBalance()),
  ]).pipe(map(([status, customer, balance]) => ({ ...status, customer, balance })))
}

export function refreshRecognition(code: string) {
  const customers = services.get(CustomerService)
  const tiers = async () => {
    if (code) await trackers().refresh(code)
    const schema = code && (await firstValueFrom(trackers().watch(code)))?.recognitionSchemaCode
    await (schema ? customerTiers.refresh(schema) : customers.refreshTier())
  }
  return [tiers(), customers.refreshCustomer(), services.get(PointsRepository).refreshBalance()]
}
