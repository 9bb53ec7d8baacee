import { NetworkPerformanceService } from '../../core/network/metrics'
import { discreetPath } from '../../core/network/path'
import type { FirebaseService } from './firebaseService'

/** One trace for each request to a back end. */
export class FirebaseNetworkPerformance extends NetworkPerformanceService {
  readonly #outside: FirebaseService
  constructor(outside: FirebaseService) {
    super()
    this.#outside = outside
  }

  override start({ address, method }: { address: string; method: string }) {
    const startTime = Date.now()
    return {
      stop: (answer: { status?: number; contentType?: string; payloadSize?: number } = {}) => {
        const { status = 'none', contentType = '', payloadSize = 0 } = answer
        const attributes = {
          path: withoutIds(address),
          method,
          status: String(status),
          contentType,
          payloadSize: String(payloadSize),
        }
        const trace = { name: 'network_request', startTime, duration: Date.now() - startTime, attributes }
        return this.#outside.recordTrace(trace).catch(() => undefined)
      },
    }
  }
}

/** What a member looks at is nobody's business; which call is slow is ours. */
const withoutIds = (address: string) =>
  discreetPath(address.replace(/[?#].*/, ''))
    .replace(/(?<=\/)[^/]*\d{3}[^/]*(?=\/|$)/g, '*')
    .slice(-100)
