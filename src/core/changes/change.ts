import { firstValueFrom } from 'rxjs'
import type { ModelClass } from '../database/model'
import { ApiException, isRefusal } from '../errors'
import { type ItemResource, markModelsStale } from '../network/resource'
import { sayWhenSlow } from '../ui/screens/snackbar'
import { waitBriefly } from '../waitBriefly'

/** A call that the back end refuses with this code because all is as wanted already. */
export async function unlessDone(sent: Promise<unknown>, code: string) {
  try {
    await sent
  } catch (error) {
    if (!(error instanceof ApiException && error.code === code)) throw error
  }
}

export interface Change<T, K> {
  model: ModelClass<T>
  resource: Pick<ItemResource<T, K>, 'watch' | 'reread'>
  key: K
  send: () => Promise<unknown>
  /** What it surely does once it is accepted. */
  known?: Partial<T>
  /** Whether the record shows that it was made; without it, only an answer says so. */
  isDone?: (record: T) => boolean
  /** What the next start asks for if the app ends in the middle; without it, all of the model. */
  markStale?: () => Promise<unknown>
}

/** Whose last change nobody has answered: it may be carried out late, and then the next one is refused. */
const unanswered = new Set<string>()

/** Makes a change that does no harm twice. After a lost answer it looks whether it was made. */
export async function change<T, K>({ model, resource, key, send, known, isDone, markStale }: Change<T, K>) {
  const stale = () => (markStale ? markStale() : markModelsStale([model]))
  const record = `${model.modelName} ${key}`
  await stale()
  try {
    await sayWhenSlow(send())
  } catch (error) {
    const isRefused = isRefusal(error)
    if (isRefused && !unanswered.delete(record)) throw error
    await waitBriefly(resource.reread(key))
    const now = await firstValueFrom(resource.watch(key))
    if (now && isDone?.(now)) return
    // It may still be on its way.
    if (!isRefused) unanswered.add(record)
    await stale()
    throw error
  }
  unanswered.delete(record)
  await waitBriefly(resource.reread(key, known))
}
