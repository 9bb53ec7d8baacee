import type { Sealed } from '../sealed'
import type { Answer, Order } from './backgroundStore'
import { ChangedElsewhere, EncryptedStore } from './encryptedStore'

let opening: Promise<EncryptedStore>
let sealed: Promise<Sealed>[] = []

async function follow(order: Order) {
  if ('key' in order) opening = EncryptedStore.withKey(order.key)
  else if ('seal' in order) sealed.push(opening.then((store) => store.seal(order.seal)))
  else {
    const answer = (said: Answer, ...transferred: Transferable[]) => order.port.postMessage(said, transferred)
    const batches = sealed
    if ('commit' in order) sealed = []
    try {
      const store = await opening
      if ('read' in order)
        for (const reading of await store.readBatches(order.read, order.mark)) {
          const bytes = await reading
          answer({ value: bytes }, bytes.buffer)
        }
      else {
        const changes = order.commit.map(({ put, ...change }) => ({
          ...change,
          ...(put && { put: put.map(([batch, at]) => [batch, batches[at as number]!] as const) }),
        }))
        answer({ value: await store.commit(changes, order.mark) })
      }
    } catch (error) {
      answer(error instanceof ChangedElsewhere ? { changedElsewhere: true } : { error })
    }
  }
}

self.onmessage = ({ data }: MessageEvent<Order>) => void follow(data)
// It is there.
self.postMessage(null)
