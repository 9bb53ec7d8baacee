import { type BatchKey, ChangedElsewhere, type CollectionChange, type Writer } from './encryptedStore'

type Mark = string | null | undefined

/** What the worker is told; answers come through the port, if there is one. */
export type Order =
  | { key: CryptoKey }
  | { seal: Uint8Array<ArrayBuffer> }
  | { commit: readonly CollectionChange[]; mark: Mark; port: MessagePort }
  | { read: readonly BatchKey[]; mark: Mark; port: MessagePort }

export type Answer = { value: unknown } | { changedElsewhere: true } | { error: unknown }

/** It couldn't be loaded: the page has to do its work. */
export class WorkerMissing extends Error {}

/**
 * A worker that reads, writes and encrypts what is so long that the page would stand still. Records are encoded and
 * decoded before and after: that takes less time than copying them to and fro.
 */
export class BackgroundStore implements Writer {
  readonly #worker: Worker
  readonly #waiting = new Set<(error: unknown) => void>()
  #batches = 0
  #stopped = false

  constructor(key: CryptoKey) {
    this.#worker = new Worker(new URL('./backgroundStore.worker.ts', import.meta.url), { type: 'module' })
    this.#worker.onerror = () => this.stop()
    // Its file may never come. A page that was busy itself first hears what the worker has said meanwhile.
    let missing = setTimeout(() => {
      missing = setTimeout(() => this.stop(), 50)
    }, 1000)
    this.#worker.onmessage = () => clearTimeout(missing)
    this.#tell({ key })
  }

  seal(bytes: Uint8Array<ArrayBuffer>) {
    const copy = bytes.slice()
    this.#tell({ seal: copy }, copy.buffer)
    return this.#batches++
  }

  async commit(changes: readonly CollectionChange[], mark: Mark) {
    this.#batches = 0
    const { port1, port2 } = new MessageChannel()
    const [next] = this.#answers(port1, 1)
    this.#tell({ commit: changes, mark, port: port2 }, port2)
    return (await next) as string | null
  }

  /** Each as soon as it is there. */
  read(keys: readonly BatchKey[], mark: Mark) {
    const { port1, port2 } = new MessageChannel()
    const answers = this.#answers(port1, keys.length)
    this.#tell({ read: keys, mark, port: port2 }, port2)
    return answers as Promise<Uint8Array<ArrayBuffer>>[]
  }

  /** From now on it refuses each call at once. */
  stop() {
    this.#stopped = true
    this.#worker.terminate()
    for (const fail of this.#waiting) fail(new WorkerMissing())
  }

  #tell(order: Order, ...transferred: Transferable[]) {
    this.#worker.postMessage(order, transferred)
  }

  /** They come in order. */
  #answers(port: MessagePort, count: number) {
    const settle: { resolve: (value: unknown) => void; reject: (error: unknown) => void }[] = []
    const answers = Array.from(
      { length: count },
      () => new Promise<unknown>((resolve, reject) => settle.push({ resolve, reject })),
    )
    const fail = (error: unknown) => {
      for (const { reject } of settle) reject(error)
    }
    this.#waiting.add(fail)
    let at = 0
    port.onmessage = ({ data }: MessageEvent<Answer>) => {
      if ('value' in data) settle[at++]?.resolve(data.value)
      else fail('error' in data ? data.error : new ChangedElsewhere())
      if (at < count && 'value' in data) return
      this.#waiting.delete(fail)
      port.close()
    }
    for (const answer of answers) answer.catch(() => undefined)
    if (this.#stopped) fail(new WorkerMissing())
    return answers
  }
}
