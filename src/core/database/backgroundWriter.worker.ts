import type { Answer } from './backgroundWriter'
import { ChangedElsewhere, type CollectionChange, EncryptedStore, type Sealed } from './encryptedStore'

type Message =
  | { key: CryptoKey }
  | { bytes: Uint8Array<ArrayBuffer> }
  | { changes: readonly CollectionChange[]; mark: string | null }

let store: Promise<EncryptedStore>
let sealed: Promise<Sealed>[] = []

async function commit(changes: readonly CollectionChange[], mark: string | null): Promise<Answer> {
  const batches = sealed
  sealed = []
  const complete = changes.map((change) => ({
    ...change,
    put: change.put?.map(([batch, at]) => [batch, batches[at as number]!] as const),
  }))
  try {
    return { mark: await (await store).commit(complete, mark) }
  } catch (error) {
    return error instanceof ChangedElsewhere ? { changedElsewhere: true } : { error }
  }
}

self.onmessage = async ({ data }: MessageEvent<Message>) => {
  if ('key' in data) store = EncryptedStore.withKey(data.key)
  else if ('bytes' in data) sealed.push(store.then((opened) => opened.seal(data.bytes)))
  else self.postMessage(await commit(data.changes, data.mark))
}
