import { firstValueFrom } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig, AppConfig } from '../configuration'
import { DatabaseService } from '../database/database'
import { bool, local, long, optional, text } from '../database/fields'
import { DatabaseUpdateDatabaseModel } from '../database/freshness'
import { IndexedDatabase } from '../database/indexedDatabase'
import { defineModel } from '../database/model'
import { ModelRegistry } from '../database/modelRegistry'
import {
  ApiNotFoundException,
  BadResponseException,
  NetworkBoundResourceCancelled,
  NoConnectionException,
} from '../errors'
import { services } from '../services'
import { waitBriefly } from '../waitBriefly'
import { ApiClient, type Call } from './apiClient'
import { path } from './path'
import { cancelAllResources, itemResource, know, listResource } from './resource'

class Gift extends defineModel(
  'Gift',
  () => ({
    giftId: long({ json: 'id' }),
    kind: text(),
    story: optional(text()),
    chosen: bool(),
    detailsLoaded: local(bool()),
  }),
  { id: 'giftId', boundTo: 'member', keep: ['story'] },
) {}

const gifts = () => listResource(Gift, () => ({ client: 'platform', path: '/me/gifts', member: true }))
const gift = () => itemResource(Gift, (id) => ({ client: 'platform', path: path`/me/gifts/${id}`, member: true }))
const giftsOfKind = () =>
  listResource(Gift, (kind: string) => ({ client: 'platform', path: '/me/gifts', query: { kind } }), {
    key: (kind) => kind,
    holds: (one, kind) => one.kind === kind,
  })

const database = new IndexedDatabase(new ModelRegistry([Gift, DatabaseUpdateDatabaseModel]))
const request = vi.fn<(call: Call) => Promise<{ data: unknown }>>()
const answer = (data: unknown) => request.mockResolvedValueOnce({ data })
/** An answer that comes when the test says so. */
const later = () => {
  let come = (_: unknown) => {}
  request.mockReturnValueOnce(new Promise((resolve) => (come = (data) => resolve({ data }))))
  return (data: unknown) => come(data)
}

beforeEach(async () => {
  services.lazy(ApiConfig, () => new ApiConfig())
  services.lazy(AppConfig, () => new AppConfig({ resourceRefreshInterval: 60_000 }))
  services.lazy(DatabaseService, () => database)
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  request.mockReset()
  await database.init('key', async () => 'key')
})
afterEach(async () => {
  vi.useRealTimers()
  await database.reset()
})

test('what is stored shows at once, however long the fetch behind it takes', async () => {
  answer([{ id: 1, kind: 'old' }])
  await gifts().refresh()
  await gifts().markStale()
  const come = later()
  const seen: string[] = []
  const watch = gifts()
    .watch()
    .subscribe((all) => seen.push(all.map(({ kind }) => kind).join()))
  expect(seen).toEqual(['old'])
  come([{ id: 1, kind: 'new' }])
  await expect.poll(() => seen).toEqual(['old', 'new'])
  watch.unsubscribe()
})

test('an item shows what the list knew, and its details when they are there', async () => {
  answer([{ id: 1, kind: 'cup' }])
  await gifts().refresh()
  const come = later()
  const seen: (string | null | undefined)[] = []
  const watch = gift()
    .watch(1)
    .subscribe((one) => seen.push(one?.story))
  await expect.poll(() => seen).toEqual([null])
  // Nobody has to say again what was asked for.
  come({ kind: 'cup', story: 'Handmade' })
  await expect.poll(() => seen).toEqual([null, 'Handmade'])
  watch.unsubscribe()

  request.mockRejectedValueOnce(new ApiNotFoundException('NOT_FOUND', null))
  await gift().refresh(1)
  expect(await firstValueFrom(gift().watch(1))).toBeNull()
})

test('those who want the same share one fetch; whoever insists gets his own, and the newest answer stays', async () => {
  const resource = gifts()
  const come = later()
  const [first, second] = [firstValueFrom(resource.watch()), resource.fresh()]
  await expect.poll(() => request).toHaveBeenCalledTimes(1)
  answer([{ id: 2 }])
  await resource.refresh()
  expect(request).toHaveBeenCalledTimes(2)
  come([{ id: 1 }])
  expect(await Promise.all([first, second])).toEqual([[new Gift({ giftId: 2 })], [new Gift({ giftId: 2 })]])
  expect(await resource.refreshIfOld()).toBe(false)

  await resource.markStale()
  answer([{ id: 3 }])
  const insisted = resource.refresh()
  expect(await resource.fresh()).toEqual([new Gift({ giftId: 3 })])
  await insisted
  expect(request).toHaveBeenCalledTimes(3)
})

test('a list takes back nothing that was fetched by itself after the list was asked for', async () => {
  answer([{ id: 1 }, { id: 2 }, { id: 3 }])
  await gifts().refresh()
  const come = later()
  const list = gifts().refresh()
  await expect.poll(() => request).toHaveBeenCalledTimes(2)
  answer({ id: 1, kind: 'sent' })
  await gift().refresh(1)
  request.mockRejectedValueOnce(new ApiNotFoundException('NOT_FOUND', null))
  await gift().refresh(2)
  answer({ id: 4, kind: 'new' })
  await gift().refresh(4)
  come([{ id: 1, kind: 'open' }, { id: 2 }, { id: 3, kind: 'open' }])
  await list
  const kinds = async () => (await database.getByQuery(Gift)).map(({ giftId, kind }) => `${giftId} ${kind}`).sort()
  expect(await kinds()).toEqual(['1 sent', '3 open', '4 new'])

  answer([{ id: 1, kind: 'gone' }])
  await gifts().refresh()
  expect(await kinds()).toEqual(['1 gone'])
})

/** A back end with a history: the newest first, two a page, and all of them to whoever goes on asking. */
function keepHistory(
  gifts: readonly { id: number; kind?: string }[],
  headers: Record<string, string | undefined> = {},
) {
  const all: typeof headers = { 'X-Total-Count': String(gifts.length), ...headers }
  const pages: string[] = []
  request.mockImplementation(async (call) => {
    const header = (name: string) => all[name]
    const first = { status: 200, data: gifts.slice(0, 2), header }
    const isFirst = await call.isEnough?.(first)
    pages.push(isFirst ? 'first' : 'all')
    return isFirst ? first : { data: gifts }
  })
  return pages
}
const history = () =>
  listResource(Gift, () => ({ client: 'platform', path: '/me/gifts', member: true }), { newestFirst: true })
const old = [{ id: 3 }, { id: 2 }, { id: 1 }]
const hours = (count: number) => count * 3600_000

test.each<[string, Parameters<typeof keepHistory>, string, number?]>([
  ['nothing is new', [old], 'first'],
  [
    'one is new, and one of the first has changed',
    [[{ id: 4 }, { id: 3, kind: 'sent' }, { id: 2 }, { id: 1 }]],
    'first',
  ],
  ['more are new than a page has', [[{ id: 6 }, { id: 5 }, { id: 4 }, ...old]], 'all'],
  ['an old one has gone', [[{ id: 3 }, { id: 2 }]], 'all'],
  ['nobody says how many there are', [old, { 'X-Total-Count': undefined }], 'all'],
  ['there may be more than the total', [old, { 'X-Total-Count-Limited': 'true' }], 'all'],
  ['a day has passed, and an old one has changed', [[{ id: 3 }, { id: 2 }, { id: 1, kind: 'returned' }]], 'all', 25],
])('of a history, a look fetches no more than it must: %s', async (_, [now, headers], fetched, passed = 1) => {
  keepHistory(old)
  await history().fresh()
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + hours(passed) })
  const pages = keepHistory(now, headers)
  const stored = await history().fresh()
  expect(pages).toEqual([fetched])
  const byId = (all: readonly Partial<Gift>[]) => Object.fromEntries(all.map(({ giftId, kind }) => [giftId, kind]))
  expect(byId(stored)).toEqual(byId(now.map(({ id, kind = '' }) => ({ giftId: id, kind }))))
  await history().refresh()
  expect(pages).toEqual([fetched, 'all'])
})

test('what was fetched while the phone’s clock was ahead is old', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 1e9 })
  answer([{ id: 1 }])
  await gifts().refresh()
  vi.useRealTimers()
  answer([{ id: 2 }])
  expect(await gifts().fresh()).toEqual([new Gift({ giftId: 2 })])
})

test('a list that keeps what is fresh drops only what nobody has just looked at', async () => {
  const running = listResource(Gift, () => ({ client: 'platform', path: '/me/gifts' }), { keepsFresh: true })
  answer([{ id: 1 }, { id: 2 }, { id: 3 }])
  await running.refresh()
  for (const id of [1, 2]) {
    answer({ id })
    await gift().refresh(id)
  }
  await gift().markStale(2)
  answer([])
  await running.refresh()
  expect((await database.getByQuery(Gift)).map(({ giftId }) => giftId)).toEqual([1])
})

test('the list of one kind leaves the others alone', async () => {
  answer([
    { id: 1, kind: 'cup' },
    { id: 2, kind: 'cup' },
  ])
  await giftsOfKind().refresh('cup')
  answer([{ id: 3, kind: 'hat' }])
  await giftsOfKind().refresh('hat')
  answer([{ id: 2, kind: 'cup' }])
  await giftsOfKind().refresh('cup')
  expect((await database.getByQuery(Gift)).map(({ giftId }) => giftId)).toEqual([2, 3])
})

test('a log-out in the middle of ten fetches leaves nothing of the member', async () => {
  const answers = Array.from({ length: 10 }, later)
  const fetches = answers.map((_, id) =>
    gift()
      .refresh(id)
      .then(
        () => 'saved',
        (error) => error,
      ),
  )
  await expect.poll(() => request).toHaveBeenCalledTimes(10)
  // Some are being saved, some have just arrived, some come later.
  for (const [id, come] of answers.slice(0, 4).entries()) come({ id })
  await new Promise((resolve) => setTimeout(resolve))
  for (const [id, come] of answers.slice(4, 7).entries()) come({ id: id + 4 })
  await cancelAllResources()
  await database.clear('member')
  for (const [id, come] of answers.slice(7).entries()) come({ id: id + 7 })
  const ends = await Promise.all(fetches)
  expect(ends.at(-1)).toBeInstanceOf(NetworkBoundResourceCancelled)
  expect(await database.getByQuery(Gift)).toEqual([])
  expect(request.mock.calls.every(([call]) => call.signal?.aborted)).toBe(true)

  answer({ id: 1 })
  expect(await gift().fresh(1)).toMatchObject({ giftId: 1 })
})

test('after an accepted change a failed re-read is no failure: the change shows, and the rest is read again', async () => {
  answer({ id: 1, kind: 'cup' })
  const one = gift()
  const seen: (Gift | null)[] = []
  const watch = one.watch(1).subscribe((now) => seen.push(now))
  await expect.poll(() => seen).toHaveLength(1)

  vi.useFakeTimers({ toFake: ['setTimeout'] })
  request.mockRejectedValueOnce(new NoConnectionException('No connection'))
  await one.reread(1, { chosen: true })
  expect(seen.at(-1)).toMatchObject({ chosen: true, kind: 'cup' })

  answer({ id: 1, kind: 'cup', chosen: true, story: 'Yours' })
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  await expect.poll(() => seen.at(-1)).toMatchObject({ story: 'Yours' })
  watch.unsubscribe()
})

test('a change whose re-read fails makes nothing known that was never fetched', async () => {
  answer([{ id: 1, kind: 'cup' }])
  await gifts().refresh()
  const told = itemResource(
    Gift,
    () => ({ client: 'platform', path: '/me/gifts/1' }),
    ({ detailsLoaded }) => detailsLoaded,
  )
  request.mockRejectedValueOnce(new NoConnectionException('No connection'))
  await told.reread(1)
  answer({ id: 1, kind: 'cup', story: 'Handmade' })
  expect(await firstValueFrom(told.watch(1))).toMatchObject({ story: 'Handmade' })
})

test('an answer from before the change does not undo it: it is asked for again', async () => {
  answer([{ id: 1, kind: 'cup' }])
  await gifts().refresh()
  const [late, reread] = [later(), later()]
  const list = gifts().refresh()
  const change = gift().reread(1, { chosen: true })
  await expect.poll(() => request).toHaveBeenCalledTimes(3)
  reread({ id: 1, kind: 'cup', chosen: true })
  await change
  answer([{ id: 1, kind: 'cup', chosen: true }])
  late([{ id: 1, kind: 'cup', chosen: false }])
  await list
  expect(request).toHaveBeenCalledTimes(4)
  expect(await database.getById(Gift, 1)).toMatchObject({ chosen: true })
})

test('what an answer needs besides is on its way at the same time, once, and fails with it alone', async () => {
  const chosen = { client: 'platform', path: '/me/chosen-gifts' } as const
  // Whoever needs it asks again: its failure alone ends nothing.
  const lookUp = vi.fn(() => Promise.reject(new NoConnectionException('No connection')))
  const mine = listResource(Gift, () => ({
    client: 'platform',
    path: '/me/gifts',
    beside: [chosen],
    meanwhile: lookUp,
    complete: async (all: { id: number }[], ask) => {
      const ids = (await ask(chosen)) as readonly number[]
      return all.map((one) => ({ ...one, chosen: ids.includes(one.id) }))
    },
  }))
  const [besides, come] = [later(), later()]
  const refreshed = mine.refresh()
  await expect.poll(() => request).toHaveBeenCalledTimes(2)
  expect(lookUp).toHaveBeenCalledTimes(1)
  besides([2])
  come([{ id: 1 }, { id: 2 }])
  await refreshed
  expect((await firstValueFrom(mine.watch())).map((one) => one.chosen)).toEqual([false, true])
  expect(request).toHaveBeenCalledTimes(2)

  answer([])
  request.mockRejectedValueOnce(new NoConnectionException('No connection'))
  await expect(mine.refresh()).rejects.toThrow(NoConnectionException)
})

test('what a list went on without is added when it comes, to what is there by then', async () => {
  const stories = { client: 'platform', path: '/stories' } as const
  const told = listResource(Gift, () => ({
    client: 'platform',
    path: '/me/gifts',
    complete: async (all: object[], ask) => {
      const found = (await waitBriefly(ask(stories))) as readonly string[] | undefined
      return all.map((one, at) => ({ ...one, story: found?.[at] }))
    },
  }))
  const refresh = async () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] })
    answer([{ id: 1 }, { id: 2 }, { id: 3 }, { id: 4 }])
    const come = later()
    const refreshed = told.refresh()
    await vi.waitFor(() => expect(request.mock.lastCall?.[0].path).toBe('/stories'))
    await vi.advanceTimersByTimeAsync(3000)
    vi.useRealTimers()
    await refreshed
    return () => come(['Handmade', 'Painted', 'Woven', 'Baked'])
  }
  const come = await refresh()
  const stored = async () =>
    (await database.getByQuery(Gift)).map(({ giftId, kind, story, chosen }) => [giftId, kind, story, chosen])
  expect(await stored()).toEqual([1, 2, 3, 4].map((id) => [id, '', null, false]))
  await know(Gift, 1, { chosen: true })
  answer({ id: 2, kind: 'new', story: 'Painted twice' })
  await gift().refresh(2)
  await database.write([Gift, DatabaseUpdateDatabaseModel], (tx) => tx.remove(Gift, [3]))
  const calls = request.mock.calls.length
  come()
  await expect.poll(stored).toEqual([
    [1, '', 'Handmade', true],
    [2, 'new', 'Painted twice', false],
    [4, '', 'Baked', false],
  ])
  expect(request).toHaveBeenCalledTimes(calls)

  const comeTooLate = await refresh()
  await cancelAllResources()
  await database.clear('member')
  comeTooLate()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(await stored()).toEqual([])
})

test('only what was asked for is gone when it is not found, not what its answer needs besides', async () => {
  answer({ id: 1, kind: 'cup' })
  await gift().refresh(1)
  const withPicture = itemResource(Gift, (id) => ({
    client: 'platform',
    path: path`/me/gifts/${id}`,
    complete: async (one: object, ask) => ({ ...one, story: await ask({ client: 'platform', path: '/stories' }) }),
  }))
  answer({ id: 1, kind: 'mug' })
  request.mockRejectedValueOnce(new ApiNotFoundException('NOT_FOUND', null))
  await expect(withPicture.refresh(1)).rejects.toThrow(ApiNotFoundException)
  expect(await database.getById(Gift, 1)).toMatchObject({ kind: 'cup' })
})

test('an answer of another shape is a bad answer, wherever it is put together', async () => {
  const source = {
    client: 'platform',
    path: '/gifts',
    complete: (all: { id: number }[]) => all.map(({ id }) => ({ id })),
  } as const
  for (const garbage of ['sorry', { error: false }, [null]]) {
    answer(garbage)
    await expect(listResource(Gift, () => source).refresh()).rejects.toThrow(BadResponseException)
  }
})

test('a decision never rests on an old value: it fails with the fetch', async () => {
  answer([{ id: 1 }])
  await gifts().refresh()
  await gifts().markStale()
  request.mockRejectedValue(new NoConnectionException('No connection'))
  await expect(gifts().fresh()).rejects.toThrow(NoConnectionException)
})
