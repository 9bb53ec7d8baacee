import { of, Subject, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { Location } from '../locations/location'
import { LocationsRepository } from '../locations/locationsRepository'
import type { StationReference } from '../locations/stationSource'
import { RefuelingRepository } from '../refueling/refuelingRepository'
import type { HistoryItem } from './history'
import { Transaction } from './transaction'
import { TransactionsHistoryService } from './transactionsHistoryService'
import { TransactionsRepository } from './transactionsRepository'

const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
const booked = (transactionId: number, values: object) => new Transaction({ transactionId, ...values })

test('entries show before their station is known, each station is looked up once, and fuel that fails hides nothing', () => {
  const station = new Subject<Location>()
  const asked: StationReference[] = []
  register(ParametersService, { watch: () => of([]) })
  register(TransactionsRepository, {
    watchTransactions: () =>
      of([
        booked(1, { location: '1001', partner: 'RUVO' }),
        booked(2, { location: '1001', partner: 'RUVO' }),
        booked(3, { location: '1001', locationName: 'Ruvo Köln' }),
        booked(4, {}),
      ]),
  })
  register(RefuelingRepository, { watchEnded: () => throwError(() => new Error('No fuel')) })
  register(LocationsRepository, {
    watchStation(reference: StationReference) {
      asked.push(reference)
      return station
    },
  })
  const shown: (readonly HistoryItem[])[] = []
  new TransactionsHistoryService().watchHistory().subscribe((items) => shown.push(items))
  expect(shown.map((items) => items.length)).toEqual([4])
  station.next(new Location({ name: 'Ruvo Porz' }))
  expect(shown[1]!.map((item) => item.station?.name)).toEqual(['Ruvo Porz', 'Ruvo Porz', undefined, undefined])
  expect(asked).toEqual([{ code: '1001', partnerCode: 'RUVO' }])
})
