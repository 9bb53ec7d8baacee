import { combineLatest, firstValueFrom, map, type Observable, of, startWith, switchMap } from 'rxjs'
import type { DatabaseQuery } from '../../core/database/query'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { waitBriefly } from '../../core/waitBriefly'
import type { Location } from '../locations/location'
import { LocationsRepository } from '../locations/locationsRepository'
import type { StationReference } from '../locations/stationSource'
import { RefuelingRepository } from '../refueling/refuelingRepository'
import { type HistoryItem, historyOf, idsOf, placeOf, stationOf } from './history'
import { TransactionsRepository } from './transactionsRepository'

/** What the member has bought, earned and spent: the programme's bookings together with the fuel paid in the app. */
export class TransactionsHistoryService {
  static readonly standard = () => new TransactionsHistoryService()

  /** It waits for no station. */
  watchHistory(query?: DatabaseQuery): Observable<readonly HistoryItem[]> {
    return this.#watchItems(query).pipe(switchMap(withStations))
  }

  async countHistory(query: DatabaseQuery) {
    return (await firstValueFrom(this.#watchItems(query))).length
  }

  /** One by its `itemId`, with what a list doesn't know of it as soon as that is there. null: there is no such thing. */
  watchHistoryItem(itemId: string): Observable<HistoryItem | null> {
    const { transactionId, refuelingId } = idsOf(itemId)
    const refueling = refuelingId ? services.get(RefuelingRepository).transaction.watch(refuelingId) : of(null)
    return combineLatest([
      transactionId ? services.get(TransactionsRepository).transaction.watch(transactionId) : of(null),
      transactionId ? sideValue(refueling, null) : refueling,
    ]).pipe(
      switchMap(([transaction, refueling]) =>
        transaction || refueling ? withStations([{ transaction, refueling }]) : of([]),
      ),
      map(([item]) => item ?? null),
    )
  }

  /** Fetches what the lists don't know of an item; `force` also when it is there already. */
  async loadDetails(itemId: string, { force = false } = {}) {
    const { transactionId, refuelingId } = idsOf(itemId)
    const load = force ? 'refresh' : 'refreshIfOld'
    await Promise.all([
      transactionId && services.get(TransactionsRepository).transaction[load](transactionId),
      refuelingId && services.get(RefuelingRepository).transaction[load](refuelingId),
    ])
  }

  async refreshAll() {
    await Promise.all([
      services.get(TransactionsRepository).refresh(),
      waitBriefly(services.get(RefuelingRepository).refreshTransactions()),
    ])
  }

  #watchItems(query?: DatabaseQuery) {
    return combineLatest([
      services.get(TransactionsRepository).watchTransactions(),
      sideValue(services.get(RefuelingRepository).watchEnded(), []),
      services.get(ParametersService).watch('VYR_DISPLAYED_TRANSACTION_TYPES'),
    ]).pipe(map(([booked, fuelled, types]) => historyOf(booked, fuelled, { types, query })))
  }
}

const keyOf = ({ id, code, partnerCode }: StationReference) => [id, code, partnerCode].join('|')

/** Looks up each station once, where neither record has a name for the place. */
function withStations(items: readonly HistoryItem[]): Observable<readonly HistoryItem[]> {
  const places = items.map((item) => (placeOf(item) ? {} : stationOf(item)))
  const wanted = new Map(places.filter(({ id, code }) => id || code).map((place) => [keyOf(place), place]))
  if (!wanted.size) return of(items)
  const lookUp = (place: StationReference) =>
    services.get(LocationsRepository).watchStation(place).pipe(startWith<Location | null>(null))
  return combineLatest(Object.fromEntries([...wanted].map(([key, place]) => [key, lookUp(place)]))).pipe(
    map((stations) =>
      items.map((item, at) => {
        const station = stations[keyOf(places[at]!)]
        return station ? { ...item, station } : item
      }),
    ),
  )
}
