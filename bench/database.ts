import { deleteDB, openDB } from 'idb'
import { byName } from '../src/core/database/byName'
import { DatabaseUpdateDatabaseModel } from '../src/core/database/freshness'
import { IndexedDatabase } from '../src/core/database/indexedDatabase'
import { ModelRegistry } from '../src/core/database/modelRegistry'
import { equalTo } from '../src/core/database/query'
import { Station, stations } from './stations'

const key = 'a key of the keychain'
const frames = 120

async function opened() {
  const database = new IndexedDatabase(new ModelRegistry([Station, DatabaseUpdateDatabaseModel]))
  await database.init(key)
  return database
}

const timed = async (action: () => unknown) => {
  const start = performance.now()
  await action()
  return performance.now() - start
}

const openPlain = () =>
  openDB('plain', 1, { upgrade: (db) => void db.createObjectStore('stations', { keyPath: 'locationId' }) })

/** The app's database against the browser's own, with a record for each put. */
async function save() {
  const records = stations(10_000)
  const plain = records.map((record) => structuredClone({ ...record }))
  const disk = await openPlain()
  const savePlain = await timed(() => {
    const tx = disk.transaction('stations', 'readwrite', { durability: 'relaxed' })
    for (const record of plain) tx.store.put(record)
    return tx.done
  })
  const database = await opened()
  return [await timed(() => database.write([Station], (tx) => tx.put(Station, records))), savePlain]
}

async function readPlain() {
  const disk = await openPlain()
  return timed(() => disk.getAll('stations'))
}

async function read() {
  const database = await opened()
  return timed(() => database.getByQuery(Station))
}

/** A filter and a sort, against the same over an array of plain objects. */
async function find() {
  const database = await opened()
  const plain = (await database.getByQuery(Station)).map((record) => structuredClone({ ...record }))
  const query = { filter: equalTo('status', 'O'), sort: [['name', 'asc']] } as const
  const times: [number, number] = [0, 0]
  for (let round = 0; round < 9; round++) {
    times[1] += await timed(() => byName(plain.filter(({ status }) => status === 'O')))
    times[0] += await timed(() => database.getByQuery(Station, query))
  }
  await Promise.all([deleteDB('plain'), database.reset()])
  return times
}

const frame = () => new Promise<number>(requestAnimationFrame)

/** The longest frame while nothing happens, and while 5,000 stations are saved. */
async function smoothness() {
  const database = await opened()
  const longest = async (until: () => boolean) => {
    let last = await frame()
    let most = 0
    while (!until()) {
      const now = await frame()
      most = Math.max(most, now - last)
      last = now
    }
    return most
  }
  const lists = [stations(5000), stations(5000)]
  let left = frames
  const idle = await longest(() => left-- === 0)
  let saved = false
  const saving = async () => {
    // First all are new, then each has changed.
    for (const list of lists) await database.write([Station], (tx) => tx.merge(Station, list))
    saved = true
  }
  const [busy] = await Promise.all([longest(() => saved), saving()])
  await database.reset()
  return [busy, idle]
}

/** Saves a list of about 1 MB again and again, always changed, and gives its size. */
async function growth(saves: number) {
  const database = await opened()
  for (let save = 0; save < saves; save++) await database.write([Station], (tx) => tx.merge(Station, stations(500)))
  return new Blob([JSON.stringify(stations(500))]).size
}

Object.assign(globalThis, { save, readPlain, read, find, smoothness, growth })
