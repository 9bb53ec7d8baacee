import { BehaviorSubject, defer, of, Subject, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { NetworkConnectivityService } from './device/connectivity'
import type { Connection } from './device/phone'
import { services } from './services'
import { sideValue } from './sideValue'

test('a page waits a moment for a side value, shows without it, and takes it when it comes after all', async () => {
  const coming = new Subject<string>()
  const shown: (string | null)[] = []
  sideValue(coming, null, 20).subscribe((value) => shown.push(value))
  expect(shown).toEqual([])
  await expect.poll(() => shown).toEqual([null])
  coming.next('late')
  expect(shown).toEqual([null, 'late'])
  coming.error(new Error('No connection'))
  expect(shown).toEqual([null, 'late', null])
})

test('one that is there shows at once, and one that can not be had is missed at once', () => {
  const shown: unknown[] = []
  for (const value of [of('there'), throwError(() => new Error('No connection'))])
    sideValue(value, null).subscribe((one) => shown.push(one))
  expect(shown).toEqual(['there', null])
})

test('one that was missed for want of a network comes when that is back', () => {
  const connections = new BehaviorSubject<readonly Connection[]>([])
  services.lazy(NetworkConnectivityService, () => new NetworkConnectivityService({ connections }))
  const value = defer(() => (connections.value.length ? of('there') : throwError(() => new Error('No connection'))))
  const shown: (string | null)[] = []
  sideValue(value, null).subscribe((one) => shown.push(one))
  expect(shown).toEqual([null])
  connections.next(['mobile'])
  expect(shown).toEqual([null, 'there'])
})
