import { BehaviorSubject, of } from 'rxjs'
import { expect, test } from 'vitest'
import { Changing } from '../../core/changing'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import type { Connection } from '../../core/device/phone'
import { services } from '../../core/services'
import { PaymentChoice } from './paymentChoice'
import { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { WorldlineService } from './worldline/worldlineService'

test('a card that could not be asked about in a dead spot pays once the network is back', async () => {
  const connections = new BehaviorSubject<readonly Connection[]>([])
  services.lazy(NetworkConnectivityService, () => new NetworkConnectivityService({ connections }))
  const card = new PaymentMethod({ methodId: 'visa', type: 'CARD', identifier: 'VISA' })
  services.lazy(PaymentsRepository, () => ({ watchMethods: () => of([card]) }) as never)
  const offerOf = async () => {
    if (!connections.value.length) throw new Error('No connection')
    return { products: [{ id: 1 }] }
  }
  services.lazy(WorldlineService, () => ({ offerOf }) as never)

  const choice = new PaymentChoice(new Changing())
  choice.watch().subscribe()
  await expect.poll(() => choice.state?.ready).toBe(false)
  connections.next(['mobile'])
  await expect.poll(() => choice.isReady).toBe(true)
})
