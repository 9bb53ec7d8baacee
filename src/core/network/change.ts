import { isRefusal } from './errors'
import type { ItemResource } from './resource'

/**
 * Makes a change that costs nothing, and looks at its result: also when its answer is lost, for the back end may have
 * acted all the same. `known` is what it surely did once it is accepted.
 */
export async function change<T, K>(
  resource: Pick<ItemResource<T, K>, 'reread'>,
  key: K,
  send: () => Promise<unknown>,
  known?: Partial<T>,
) {
  try {
    await send()
  } catch (error) {
    if (!isRefusal(error)) resource.reread(key)
    throw error
  }
  await resource.reread(key, known)
}
