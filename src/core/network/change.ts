import { firstValueFrom } from 'rxjs'
import type { ModelClass } from '../database/model'
import { isRefusal, NetworkTimeoutException } from './errors'
import { type ItemResource, markModelsStale } from './resource'

export interface Change<T, K> {
  model: ModelClass<T>
  resource: Pick<ItemResource<T, K>, 'watch' | 'reread'>
  key: K
  send: () => Promise<unknown>
  /** What it surely does once it is accepted. */
  known?: Partial<T>
  /** Whether the record shows that it was made; without it, only an answer says so. */
  isDone?: (record: T) => boolean
}

/** Makes a change that does no harm twice. After a lost answer it looks whether it was made. */
export async function change<T, K>({ model, resource, key, send, known, isDone }: Change<T, K>) {
  // If the app ends in the middle, the next start asks what has become of it.
  await markModelsStale([model])
  try {
    await send()
  } catch (error) {
    if (isRefusal(error)) throw error
    const looked = resource.reread(key)
    // Nobody waits a second time for a network that is so slow.
    if (error instanceof NetworkTimeoutException) throw error
    await looked
    const record = await firstValueFrom(resource.watch(key))
    if (record && isDone?.(record)) return
    throw error
  }
  await resource.reread(key, known)
}
