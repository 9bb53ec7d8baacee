import { AppException } from '../errors'
import type { AppLogger } from './logger'

/** The error of one of the phone's services: its text begins with a name of its own, then says what the phone said. */
export const deviceException = (name: string) =>
  class extends AppException {
    override name = name
    constructor(cause: unknown) {
      super(String(cause), { cause, reportable: true })
    }
  }

/** Asks the phone; a failure is logged in one line and becomes the service's error, or a neutral answer. */
export async function guarded<T>(
  log: AppLogger,
  failure: string,
  call: () => Promise<T>,
  otherwise: { fail: new (cause: unknown) => Error } | { answer: T },
): Promise<T> {
  try {
    return await call()
  } catch (error) {
    log.severe(failure, error)
    if ('answer' in otherwise) return otherwise.answer
    throw new otherwise.fail(error)
  }
}

/** Runs the action up to so many times; the last failure counts. */
export async function retryAsync<T>(attempts: number, delay: number, action: () => Promise<T>): Promise<T> {
  try {
    return await action()
  } catch (error) {
    if (attempts <= 1) throw error
    await new Promise((resolve) => setTimeout(resolve, delay))
    return retryAsync(attempts - 1, delay, action)
  }
}
