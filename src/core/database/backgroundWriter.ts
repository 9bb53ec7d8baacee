import { ChangedElsewhere, type CollectionChange, type Writer } from './encryptedStore'

/** What the worker says after a commit. */
export type Answer = { mark: string } | { changedElsewhere: true } | { error: unknown }

/** Encrypts and writes in a worker. The records are encoded before: that takes less time than sending them there. */
export class BackgroundWriter implements Writer {
  readonly #worker: Worker
  #batches = 0

  constructor(key: CryptoKey) {
    this.#worker = new Worker(new URL('./backgroundWriter.worker.ts', import.meta.url), { type: 'module' })
    this.#worker.postMessage({ key })
  }

  seal(bytes: Uint8Array<ArrayBuffer>) {
    const copy = bytes.slice()
    this.#worker.postMessage({ bytes: copy }, [copy.buffer])
    return this.#batches++
  }

  commit(changes: readonly CollectionChange[], mark: string | null | undefined) {
    this.#batches = 0
    return new Promise<string>((resolve, reject) => {
      this.#worker.onmessage = ({ data }: MessageEvent<Answer>) => {
        if ('mark' in data) resolve(data.mark)
        else reject('error' in data ? data.error : new ChangedElsewhere())
      }
      this.#worker.onerror = () => reject(new WorkerMissing())
      this.#worker.postMessage({ changes, mark })
    })
  }

  stop() {
    this.#worker.terminate()
  }
}

/** It couldn't be loaded: the page has to do its work. */
export class WorkerMissing extends Error {}
