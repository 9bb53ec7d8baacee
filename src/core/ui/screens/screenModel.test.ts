import { BehaviorSubject, of, Subject, throwError } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { NetworkConnectivityService } from '../../device/connectivity'
import type { Connection } from '../../device/phone'
import { services } from '../../services'
import { FreshScreenModel, VyrScreenModel } from './screenModel'

class PointsScreenModel extends FreshScreenModel {
  points = 0
  answers = new Subject<number>()
  ended = 0
  fails = false

  override load() {
    this.own(() => this.ended++)
    this.watch(of('Erika'), () => {})
    this.watch(this.fails ? throwError(() => new Error('no network')) : this.answers, (points) => {
      if (points < 0) throw new Error('no points')
      this.points = points
    })
  }
  override async refresh() {
    this.fails = false
  }
  send = (action: () => Promise<unknown>) => this.act(action)
  listen = () => this.own(() => this.ended++)
}

const open = async (fails = false) => {
  const model = new PointsScreenModel()
  model.fails = fails
  model.reload()
  await Promise.resolve()
  return model
}

test('a screen is busy until all that it watches has come', async () => {
  const model = await open()
  expect(model.busy).toBe(true)
  model.answers.next(120)
  expect(model).toMatchObject({ busy: false, points: 120 })
})

test('a screen whose data are in memory shows them in its first look', () => {
  const model = new PointsScreenModel()
  model.answers = new BehaviorSubject(120)
  model.reload()
  expect(model).toMatchObject({ busy: false, points: 120 })
})

test('data that a screen can’t show are an error, not an endless wait', async () => {
  const model = await open()
  model.answers.next(-1)
  expect(model).toMatchObject({ busy: false, error: new Error('no points') })
})

test.each([
  ['shows something loads once more', FreshScreenModel, 2],
  ['does something waits for the member', VyrScreenModel, 1],
])('when the network is back, a page that %s', async (_, Model, times) => {
  const connections = new BehaviorSubject<readonly Connection[]>([])
  services.lazy(NetworkConnectivityService, () => new NetworkConnectivityService({ connections }))
  const load = vi.fn(async () => {
    if (!connections.value.length) throw new Error('no network')
  })
  const model = new (class extends Model {
    override load = load
  })()
  model.reload()
  await expect.poll(() => model.error).toBeTruthy()
  connections.next(['mobile'])
  expect(load).toHaveBeenCalledTimes(times)
  await expect.poll(() => !model.error).toBe(times > 1)
})

test('a pull leaves the error state once the data can be had', async () => {
  const model = await open(true)
  expect(model.error).toBeTruthy()
  await model.pull()
  model.answers.next(7)
  expect(model).toMatchObject({ busy: false, error: null, points: 7 })
})

test('a quiet reload shows what failed only once it has come', async () => {
  const model = await open(true)
  model.fails = false
  model.reload({ quietly: true })
  await Promise.resolve()
  expect(model.error).toBeTruthy()
  model.answers.next(7)
  expect(model).toMatchObject({ busy: false, error: null, points: 7 })
})

test('a closed screen keeps nothing, not even what it subscribes to later', async () => {
  const model = await open()
  model.dispose()
  expect(model.answers.observed).toBe(false)
  model.listen()
  expect(model.ended).toBe(2)
})

test('a screen that closes while it is pulled down loads nothing any more', async () => {
  const model = await open(true)
  const pulled = model.pull()
  model.dispose()
  await pulled
  expect(model.answers.observed).toBe(false)
  model.begin()
  expect(model.answers.observed).toBe(true)
})

test('actions run one at a time, and a failure is there to be shown', async () => {
  const model = await open()
  const refused = new Error('refused')
  const first = model.send(() => Promise.reject(refused))
  expect(await model.send(() => Promise.resolve())).toBe(false)
  expect(await first).toBe(false)
  expect(model).toMatchObject({ actionInProgress: false, actionError: refused })
})
