import { firstValueFrom } from 'rxjs'
import type { ModelClass } from '../database/model'
import { sayWhenSlow } from '../ui/screens/snackbar'
import { isRefusal } from './errors'
import { type ItemResource, markModelsStale } from './resource'

/**
 * After a lost answer, a look at what became of the change. Nobody waits a second time for a network that is slow: what the
 * look brings later, the screen shows.
 */
export const look = (reread: Promise<unknown>) =>
  Promise.race([reread, new Promise((resolve) => setTimeout(resolve, 3000))])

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
    await sayWhenSlow(send())
  } catch (error) {
    if (isRefusal(error)) throw error
    await look(resource.reread(key))
    const record = await firstValueFrom(resource.watch(key))
    if (record && isDone?.(record)) return
    throw error
  }
  await resource.reread(key, known)
}
