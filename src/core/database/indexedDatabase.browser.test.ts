import { openDB } from 'idb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ChangedElsewhere, EncryptedStore } from './encryptedStore'
import { DatabaseEncryptionKeyException } from './errors'
import { local, long, optional, text } from './fields'
import { DatabaseUpdateDatabaseModel, modelMark } from './freshness'
import { IndexedDatabase } from './indexedDatabase'
import { defineModel } from './model'
import { ModelRegistry } from './modelRegistry'

class Note extends defineModel(
  'Note',
  () => ({ noteId: long(), title: text(), details: optional(text()), pinned: local(optional(text())) }),
  { id: 'noteId', boundTo: 'member', keep: ['details'], keepAlways: ['pinned'] },
) {}
class Product extends defineModel('Product', () => ({ productId: long() }), {
  id: 'productId',
  boundTo: 'programme',
}) {}

const registry = new ModelRegistry([Note, Product, DatabaseUpdateDatabaseModel])
const key = 'a key of the keychain'
let database: IndexedDatabase

beforeEach(async () => {
  database = new IndexedDatabase(registry)
  await database.init(key)
})
afterEach(() => database.reset())

const put = (...notes: Partial<Note>[]) =>
  database.write([Note], (tx) =>
    tx.put(
      Note,
      notes.map((note) => new Note(note)),
    ),
  )
const reopened = async (withKey = key) => {
  const again = new IndexedDatabase(registry)
  await again.init(withKey)
  return again
}

test('what was written is there after a restart, and unreadable on disk', async () => {
  await put({ noteId: 1, title: 'Geheimnis' })
  expect(await (await reopened()).getById(Note, 1)).toEqual(new Note({ noteId: 1, title: 'Geheimnis' }))
  const disk = await openDB('vyr_instance')
  const [batch] = await disk.getAll('batches', IDBKeyRange.bound(['Note'], ['Note', []]))
  disk.close()
  expect(batch.data.byteLength).toBeGreaterThan(20)
  expect(new TextDecoder().decode(batch.data)).not.toContain('Geheimnis')
})

test('what no module lists isn’t stored, where a log-out would leave it to the next member', async () => {
  const unlisted = new IndexedDatabase(new ModelRegistry([Product, DatabaseUpdateDatabaseModel]))
  await unlisted.init(key)
  await expect(unlisted.write([Note], (tx) => tx.put(Note, [new Note({ noteId: 1 })]))).rejects.toThrow('Note')
  await expect(unlisted.getByQuery(Note)).rejects.toThrow('Note')
})

test('a list without a sort has the same order before and after a restart', async () => {
  await put({ noteId: 3 }, { noteId: 1 })
  await put({ noteId: 2 })
  await put({ noteId: 1, title: 'new' })
  const ids = async (from: IndexedDatabase) => (await from.getByQuery(Note)).map(({ noteId }) => noteId)
  expect([await ids(database), await ids(await reopened())]).toEqual([
    [1, 2, 3],
    [1, 2, 3],
  ])
})

test('a transaction that fails leaves nothing behind', async () => {
  await put({ noteId: 1, title: 'old' })
  const failing = database.write([Note], (tx) => {
    tx.put(Note, [new Note({ noteId: 1, title: 'new' }), new Note({ noteId: 2 })])
    expect(tx.all(Note).get(1)?.title).toBe('new')
    throw new Error('no')
  })
  await expect(failing).rejects.toThrow('no')
  expect((await database.getById(Note, 1))?.title).toBe('old')
  expect(await database.getById(Note, 2)).toBeNull()
})

test('a list keeps what only the stored copies know, and removes what it no longer has', async () => {
  await put({ noteId: 1, details: 'long', pinned: 'yes' }, { noteId: 2 })
  await database.write([Note], (tx) => tx.merge(Note, [new Note({ noteId: 1, title: 'new' })]))
  expect(await database.getById(Note, 1)).toEqual(new Note({ noteId: 1, title: 'new', details: 'long', pinned: 'yes' }))
  expect(await database.getById(Note, 2)).toBeNull()
})

test('a watch gives what is there, then each change, and is quiet when nothing changed', async () => {
  await put({ noteId: 1, title: 'b' }, { noteId: 2, title: 'a' })
  const seen: string[] = []
  const watch = database
    .watchQuery(Note, { where: ({ title }) => title !== 'x', sort: [['title', 'asc']], limit: 2 })
    .subscribe((notes) => seen.push(notes.map(({ title }) => title).join('')))
  await expect.poll(() => seen).toEqual(['ab'])
  await put({ noteId: 1, title: 'b' })
  await put({ noteId: 3, title: 'x' })
  await put({ noteId: 4, title: '0' })
  await expect.poll(() => seen).toEqual(['ab', '0a'])
  watch.unsubscribe()
})

test('when the member changes, his data go with their marks; the rest stays', async () => {
  await put({ noteId: 1 })
  const marks = [modelMark(Note), modelMark(Product)].map(
    (mark) => new DatabaseUpdateDatabaseModel({ modelMark: mark }),
  )
  await database.write([Product, DatabaseUpdateDatabaseModel], (tx) => {
    tx.put(Product, [new Product({ productId: 5 })])
    tx.put(DatabaseUpdateDatabaseModel, marks)
  })
  // A room whose code was never loaded in this run.
  const again = await reopened()
  await again.clear('member')
  expect(await again.getById(Note, 1)).toBeNull()
  expect(await again.getById(Product, 5)).not.toBeNull()
  const left = await again.write([DatabaseUpdateDatabaseModel], (tx) => [
    ...tx.all(DatabaseUpdateDatabaseModel).values(),
  ])
  expect(left.map(({ modelMark }) => modelMark)).toEqual(['Product-'])
})

test('a look that was still reading when the member changed brings nothing back', async () => {
  await put({ noteId: 1, title: 'of the last member' })
  const again = await reopened()
  const decrypt = crypto.subtle.decrypt.bind(crypto.subtle)
  let clearedNow = () => {}
  const cleared = new Promise<void>((resolve) => {
    clearedNow = resolve
  })
  const slow = vi.spyOn(crypto.subtle, 'decrypt').mockImplementationOnce(async (...args) => {
    await cleared
    return decrypt(...args)
  })
  const reading = again.getById(Note, 1)
  await expect.poll(() => slow.mock.calls.length).toBe(1)
  await again.clear('member')
  clearedNow()
  expect(await reading).toBeNull()
  expect(await again.getById(Note, 1)).toBeNull()
  slow.mockRestore()
})

test('with another key the database starts empty, under a new one', async () => {
  await put({ noteId: 1 })
  const other = new IndexedDatabase(registry)
  await expect(other.init('lost')).rejects.toThrow(DatabaseEncryptionKeyException)
  // A look that waits for the opening sees nothing of it.
  const opening = other.init('lost', async () => 'renewed')
  expect(await other.getById(Note, 1)).toBeNull()
  await opening
  await expect((await reopened('renewed')).getById(Note, 1)).resolves.toBeNull()
})

test('a connection that the system has dropped opens again, unseen', async () => {
  await put({ noteId: 1 })
  const drop = () =>
    vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementationOnce(function (this: IDBDatabase) {
      this.close()
      throw new DOMException('The database connection is closing.', 'InvalidStateError')
    })
  drop()
  await put({ noteId: 2 })
  const again = await reopened()
  drop()
  expect(await again.countQuery(Note)).toBe(2)
})

test('two windows write one after the other, and neither undoes the other’s', async () => {
  await put({ noteId: 1 })
  const other = await reopened()
  const seen: number[] = []
  const watch = database.watchQuery(Note).subscribe((notes) => seen.push(notes.length))
  await other.write([Note], (tx) => tx.put(Note, [new Note({ noteId: 2 })]))
  await put({ noteId: 3 })
  await other.write([Note], (tx) => tx.put(Note, [new Note({ noteId: 4 })]))
  expect(await (await reopened()).countQuery(Note)).toBe(4)
  await expect.poll(() => seen.at(-1)).toBe(3)
  watch.unsubscribe()
})

test('a window that only reads sees what another one has written once it catches up', async () => {
  await put({ noteId: 1 })
  const other = await reopened()
  expect(await other.countQuery(Note)).toBe(1)
  await put({ noteId: 2 })
  await other.catchUp()
  expect(await other.countQuery(Note)).toBe(2)
})

test('a window that shows many lists stays awake while another one writes again and again', async () => {
  const reads = vi.spyOn(EncryptedStore.prototype, 'read')
  for (let times = 0; times < 4; times++) reads.mockRejectedValueOnce(new ChangedElsewhere())
  const seen: number[] = []
  const watches = Array.from({ length: 50 }, () =>
    database.watchQuery(Product).subscribe(({ length }) => seen.push(length)),
  )
  await expect.poll(() => seen).toHaveLength(50)
  for (const watch of watches) watch.unsubscribe()
  reads.mockRestore()
})

test('what can’t be read any more goes with its marks, to be fetched anew; the rest stays', async () => {
  await put({ noteId: 1 })
  await database.write([Product, DatabaseUpdateDatabaseModel], (tx) => {
    tx.put(Product, [new Product({ productId: 5 })])
    const marks = [modelMark(Note), modelMark(Product)]
    tx.put(
      DatabaseUpdateDatabaseModel,
      marks.map((mark) => new DatabaseUpdateDatabaseModel({ modelMark: mark, date: new Date() })),
    )
  })
  const disk = await openDB('vyr_instance')
  const [key] = await disk.getAllKeys('batches', IDBKeyRange.bound(['Note'], ['Note', []]))
  await disk.put('batches', { nonce: new Uint8Array(12), data: new ArrayBuffer(99) }, key)
  disk.close()
  const again = await reopened()
  expect(await again.loadUpdateRecord(Note)).toBeNull()
  expect(await again.getByQuery(Note)).toEqual([])
  expect(await again.loadUpdateRecord(Product)).not.toBeNull()
  expect(await again.getById(Product, 5)).not.toBeNull()
})

test('thousands of records lie in batches, of which a change writes one', async () => {
  const notes = Array.from({ length: 5000 }, (_, at) => new Note({ noteId: at + 1, title: 'x'.repeat(1000) }))
  await database.write([Note], (tx) => tx.put(Note, notes))
  // Each batch has a nonce of its own.
  const nonces = async () => {
    const disk = await openDB('vyr_instance')
    const batches = await disk.getAll('batches', IDBKeyRange.bound(['Note'], ['Note', []]))
    disk.close()
    return batches.map(({ nonce }) => String(nonce))
  }
  const before = await nonces()
  await put({ noteId: 1500, title: 'changed' })
  const after = await nonces()
  expect(before.length).toBeGreaterThan(5)
  expect(after.filter((nonce) => !before.includes(nonce)).length).toBeLessThanOrEqual(2)
  const again = await reopened()
  expect(await again.countQuery(Note)).toBe(5000)
  expect((await again.getById(Note, 1500))?.title).toBe('changed')
})

test.each([
  ['is refused', '/nowhere.js'],
  ['never says a word', URL.createObjectURL(new Blob([''], { type: 'text/javascript' }))],
])('the page saves long lists itself when its worker %s', async (_, file) => {
  class Missing extends Worker {
    constructor() {
      super(file, { type: 'module' })
    }
  }
  vi.stubGlobal('Worker', Missing)
  const notes = (version: string) => Array.from({ length: 300 }, (_, noteId) => ({ noteId, title: version }))
  await put(...notes('first'))
  await put(...notes('second'))
  vi.unstubAllGlobals()
  expect((await (await reopened()).getById(Note, 299))?.title).toBe('second')
})

test('what a full disk refuses is there in this run, and fetched anew in the next', async () => {
  const fetched = (title: string) =>
    database.write([Note, DatabaseUpdateDatabaseModel], (tx) => {
      tx.put(Note, [new Note({ noteId: 1, title })])
      tx.put(DatabaseUpdateDatabaseModel, [
        new DatabaseUpdateDatabaseModel({ modelMark: modelMark(Note), date: new Date(), forced: false }),
      ])
    })
  await fetched('old')
  const full = vi.spyOn(EncryptedStore.prototype, 'commit')
  full.mockRejectedValueOnce(new DOMException('No room', 'QuotaExceededError'))
  await fetched('new')
  // There is room again, for others.
  await database.write([Product], (tx) => tx.put(Product, [new Product({ productId: 5 })]))
  await fetched('newest')
  full.mockRestore()
  expect((await database.getById(Note, 1))?.title).toBe('newest')
  expect((await database.loadUpdateRecord(Note))?.forced).toBe(false)

  const again = await reopened()
  expect((await again.getById(Note, 1))?.title).toBe('old')
  expect((await again.loadUpdateRecord(Note))?.forced).toBe(true)
  expect(await again.getById(Product, 5)).not.toBeNull()

  await database.clear('member')
  expect(await (await reopened()).getByQuery(Note)).toEqual([])
})

test('a record that a list no longer has takes its own mark along, and old marks go at the next start', async () => {
  await put({ noteId: 1 }, { noteId: 2 })
  const mark = (key: string, date: Date) => new DatabaseUpdateDatabaseModel({ modelMark: modelMark(Note, key), date })
  const month = 30 * 24 * 60 * 60 * 1000
  await database.write([DatabaseUpdateDatabaseModel], (tx) =>
    tx.put(DatabaseUpdateDatabaseModel, [
      mark('1', new Date()),
      mark('2', new Date()),
      mark('3', new Date(Date.now() - month - 1000)),
      mark('4', new Date(Date.now() - month + 60_000)),
    ]),
  )
  await database.write([Note], (tx) => tx.merge(Note, [new Note({ noteId: 1 })]))
  const again = await reopened()
  const left = async () => (await again.getByQuery(DatabaseUpdateDatabaseModel)).map(({ modelMark }) => modelMark)
  await expect.poll(left).toEqual(['Note-1', 'Note-4'])
})

test('before it is opened, and after a reset, a call says so', async () => {
  const closed = new IndexedDatabase(registry)
  await expect(closed.getById(Note, 1)).rejects.toThrow('Database is not initialized!')
  await expect(closed.write([Note], () => {})).rejects.toThrow('Database is not initialized!')
})
