import { AnalyticsService, type AnalyticsTrace } from '../../core/analytics'
import { logger } from '../../core/device/logger'
import { AppException } from '../../core/errors'

type Operation = keyof AnalyticsService
/** Takes what it is for; the rest passes it by. */
export type AnalyticsProvider = { readonly [O in Operation]?: (...args: Parameters<AnalyticsService[O]>) => Outcome<O> }
type Outcome<O extends Operation> = O extends 'createTrace' | 'createDisplayTrace'
  ? Promise<Awaited<ReturnType<AnalyticsService[O]>> | undefined>
  : Promise<unknown>

const log = logger('AnalyticsService')

/** Hands each report to all providers, one after the other. */
export class VyrAnalyticsService extends AnalyticsService {
  readonly #providers: readonly AnalyticsProvider[]

  constructor(providers: readonly AnalyticsProvider[]) {
    super()
    this.#providers = providers
  }

  readonly logEvent = this.#report('logEvent', (name) => `event ${name}`)
  readonly logClick = this.#report('logClick', ({ name }) => `click with name ${name}`)
  readonly setUserId = this.#report('setUserId', (id) => `user id with ${id}`)
  readonly setUserProperty = this.#report(
    'setUserProperty',
    (name, value) => `user property ${name} with value ${value}`,
  )
  readonly logLogin = this.#report('logLogin', (method) => `login with method ${method}`)
  readonly logRegistration = this.#report('logRegistration', (method) => `register with method ${method}`)
  readonly logLogOut = this.#report(
    'logLogOut',
    ({ sessionExpired }) => `logout with session expired ${sessionExpired}`,
  )
  readonly routeDidPush = this.#report('routeDidPush', ({ screenName }) => `route did push with name ${screenName}`)
  readonly routeDidPop = this.#report('routeDidPop', ({ screenName }) => `route did pop with name ${screenName}`)
  readonly createTrace = this.#trace('createTrace', (name) => `create trace ${name}`)
  readonly createDisplayTrace = this.#trace(
    'createDisplayTrace',
    ({ screenName }) => `create display trace for ${screenName}`,
  )

  async logError(error: unknown) {
    if (error instanceof AppException && !error.reportable) return
    await this.#toAll('logError', [error], `error: ${error}`)
  }

  #report<O extends Operation>(operation: O, line: (...args: Parameters<AnalyticsService[O]>) => string) {
    return async (...args: Parameters<AnalyticsService[O]>) => {
      await this.#toAll(operation, args, line(...args))
    }
  }

  #trace<O extends 'createTrace' | 'createDisplayTrace'>(
    operation: O,
    line: (...args: Parameters<AnalyticsService[O]>) => string,
  ) {
    return async (...args: Parameters<AnalyticsService[O]>): Promise<AnalyticsTrace> => {
      const traces = (await this.#toAll(operation, args, line(...args))) as readonly (AnalyticsTrace | undefined)[]
      return {
        stop: (error) => {
          for (const trace of traces) trace?.stop(error)
        },
      }
    }
  }

  /** A failure ends the round, and is nobody's concern but the log's: reported, it would come back here. */
  async #toAll<O extends Operation>(operation: O, args: Parameters<AnalyticsService[O]>, line: string) {
    const answers: unknown[] = []
    try {
      for (const provider of this.#providers) answers.push(await provider[operation]?.(...args))
      log.fine(`Log analytics ${line}`)
      return answers
    } catch (error) {
      log.severe(`Log analytics ${line} failed`, error, { report: false })
      return []
    }
  }
}
