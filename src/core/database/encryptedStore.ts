import { type DBSchema, deleteDB, type IDBPDatabase, type IDBPTransaction, openDB } from 'idb'
import { Subject } from 'rxjs'
import { importKey, type Sealed, seal, unseal } from '../sealed'
import type { BackgroundStore } from './backgroundStore'
import type { Layout } from './recordLayout'

/** As it lies on disk. */
interface Kept {
  nonce: Sealed['nonce']
  data: ArrayBuffer | Blob
}

interface StoreSchema extends DBSchema {
  /** Some records each, by collection and number. */
  batches: { key: BatchKey; value: Kept }
  layouts: { key: string; value: Layout }
  /** Each commit leaves a mark of its own: by it a window sees that another one has written. */
  marks: { key: 'commit'; value: string }
}
type Connection = IDBPDatabase<StoreSchema>
interface Look {
  tx: IDBPTransaction<StoreSchema, ('batches' | 'layouts' | 'marks')[]>
  committed: Promise<string | undefined>
}

export type BatchKey = [collection: string, batch: number]

interface Batch {
  batch: number
  bytes: Promise<Uint8Array<ArrayBuffer>>
}

/** What a commit changes in one collection. */
export interface CollectionChange {
  collection: string
  layout?: Layout
  put?: readonly (readonly [batch: number, sealed: ReturnType<Writer['seal']>])[]
  /** All of it, where no numbers are given. */
  remove?: readonly number[]
}

export interface Writer {
  /** Gives what `commit` finds the batch by. The bytes may change as soon as this returns. */
  seal(bytes: Uint8Array<ArrayBuffer>): Promise<Sealed> | number
  /** All of it lands or nothing; and nothing when another window has written since `mark`. Gives the new mark. */
  commit(changes: readonly CollectionChange[], mark: string | null | undefined): Promise<string | null>
}

/** What this window knows is old: another one has written since. */
export class ChangedElsewhere extends Error {}

/** iOS has ended what holds the databases, as it does when it needs memory: only a new page reaches them again. */
export const databaseLost = new Subject<void>()

const name = 'vyr_instance'
/** So many batches come at once: most collections have no more. */
const few = 2
/** So many the page reads itself, while the worker for the others starts. */
const more = 10
/** Chromium lays longer ones into files of their own. */
const long = 64 * 1024
const whole = (collection: string) => IDBKeyRange.bound([collection], [collection, []])

// What a browser says when it has dropped the connection, as iOS does in the background.
const lost = new Set(['InvalidStateError', 'UnknownError', 'AbortError'])

/** Batches of records on disk, each encrypted under a nonce of its own. */
export class EncryptedStore implements Writer {
  /** The last commit that this window knows of; undefined before the first look. */
  mark: string | null | undefined
  /** Reads the rest of long collections. */
  background: (() => Pick<BackgroundStore, 'read'>) | undefined
  readonly key: CryptoKey
  #connection: Promise<Connection> | undefined
  #current: Look | undefined

  private constructor(key: CryptoKey, connection: Connection) {
    this.key = key
    this.#connection = Promise.resolve(connection)
  }

  static async open(key: string | Promise<string>) {
    // The disk opens while the key is still being read.
    const connecting = connect()
    try {
      return new EncryptedStore(await importKey(key), await connecting)
    } catch (error) {
      connecting.then((connection) => connection.close()).catch(() => undefined)
      throw error
    }
  }

  static async withKey(key: CryptoKey) {
    return new EncryptedStore(key, await connect())
  }

  static delete() {
    return deleteDB(name)
  }

  async close() {
    const connecting = this.#connection
    this.#connection = undefined
    const connection = await connecting?.catch(() => undefined)
    connection?.close()
  }

  /** Hands over the batches while the last of them are still on their way. Starts anew when the connection is lost. */
  read<R>(collection: string, use: (batches: readonly Batch[], layout: Layout | undefined) => Promise<R>) {
    return this.#connected(async (connection) => {
      const { tx, committed } = this.#look(connection)
      const store = tx.objectStore('batches')
      const [mark = null, layout, keys, first] = await Promise.all([
        committed,
        tx.objectStore('layouts').get(collection),
        store.getAllKeys(whole(collection)),
        store.getAll(whole(collection), few),
      ])
      if (this.mark === undefined) this.mark = mark
      if (this.mark !== mark) throw new ChangedElsewhere()
      const own = keys.slice(few, more).map((key) => store.get(key))
      const bytes = [...first, ...own].map(async (kept) => this.#unseal((await kept)!))
      const others = keys.slice(more)
      if (others.length)
        bytes.push(...(this.background?.().read(others, mark) ?? (await this.readBatches(others, mark))))
      for (const one of bytes) one.catch(() => undefined)
      return use(
        bytes.map((one, at) => ({ batch: keys[at]![1], bytes: one })),
        layout,
      )
    })
  }

  /** The last commit of any window. */
  lastCommit() {
    return this.#connected(async (connection) => (await connection.get('marks', 'commit')) ?? null)
  }

  /** Looks that begin together share one transaction, as those of the app's start do. */
  #look(connection: Connection) {
    if (!this.#current) {
      const tx = connection.transaction(['batches', 'layouts', 'marks'])
      this.#current = { tx, committed: tx.objectStore('marks').get('commit') }
      queueMicrotask(() => {
        this.#current = undefined
      })
    }
    return this.#current
  }

  async readBatches(keys: readonly BatchKey[], mark: string | null | undefined) {
    return this.#connected(async (connection) => {
      const tx = connection.transaction(['batches', 'marks'])
      const last = await tx.objectStore('marks').get('commit')
      if ((last ?? null) !== mark) throw new ChangedElsewhere()
      return keys.map(async (key) => this.#unseal((await tx.objectStore('batches').get(key))!))
    })
  }

  seal(bytes: Uint8Array<ArrayBuffer>) {
    return seal(this.key, bytes)
  }

  async #unseal({ nonce, data }: Kept) {
    return unseal(this.key, { nonce, data: data instanceof Blob ? await data.arrayBuffer() : data })
  }

  async commit(changes: readonly CollectionChange[], mark: string | null | undefined) {
    // Encrypted first: the browser ends its transaction while anything else is awaited.
    const batches = await Promise.all(
      changes.flatMap(({ collection, put = [] }) =>
        put.map(async ([batch, sealed]) => [(await sealed) as Sealed, [collection, batch] as BatchKey] as const),
      ),
    )
    // A full disk has no room for a new mark, but always lets something go.
    const next = batches.length || changes.some(({ layout }) => layout) ? crypto.randomUUID() : null
    await this.#connected(async (connection) => {
      const tx = connection.transaction(['batches', 'layouts', 'marks'], 'readwrite', { durability: 'relaxed' })
      const marks = tx.objectStore('marks')
      const last = (await marks.get('commit')) ?? null
      // The connection may have been lost right after it was written.
      if (next && last === next) return
      if (last !== mark) throw new ChangedElsewhere()
      const store = tx.objectStore('batches')
      const work: Promise<unknown>[] = [next ? marks.put(next, 'commit') : marks.delete('commit')]
      for (const { collection, layout, remove } of changes) {
        if (layout) work.push(tx.objectStore('layouts').put(layout, collection))
        if (remove) for (const batch of remove) work.push(store.delete([collection, batch]))
        else work.push(store.delete(whole(collection)))
      }
      for (const [sealed, at] of batches) work.push(store.put(keep(sealed), at))
      // Of all that fails, only the transaction's own error says why.
      for (const step of work) step.catch(() => undefined)
      await tx.done
    })
    return next
  }

  async #connected<R>(use: (connection: Connection) => Promise<R>) {
    try {
      return await use(await this.#connect())
    } catch (error) {
      if (!(error instanceof DOMException) || !lost.has(error.name)) throw error
      await this.close()
      return use(await this.#connect())
    }
  }

  #connect() {
    this.#connection ??= connect()
    return this.#connection
  }
}

/** Such a file is there in half the time when it is asked for as one. */
const keep = ({ nonce, data }: Sealed): Kept => ({
  nonce,
  data: data.byteLength > long && 'userAgentData' in navigator ? new Blob([data]) : data,
})

/** This page has reached it. A start that never does says so: the next one would fare no better. */
let wasThere = false

async function connect() {
  try {
    const connection = await openDB<StoreSchema>(name, 2, {
      upgrade(connection) {
        for (const store of connection.objectStoreNames) connection.deleteObjectStore(store)
        for (const store of ['batches', 'layouts', 'marks'] as const) connection.createObjectStore(store)
      },
      // Another window resets the database or brings a newer version: let go of it. The next use connects anew.
      blocking: (_current, _next, event) => (event.target as IDBDatabase).close(),
      terminated: () =>
        connect().then(
          (connection) => connection.close(),
          () => undefined,
        ),
    })
    wasThere = true
    return connection
  } catch (error) {
    if (wasThere && String(error).includes('Database server lost')) databaseLost.next()
    throw error
  }
}
