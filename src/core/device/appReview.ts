import { services } from '../services'
import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import { Phone } from './phone'

const log = logger('AppReviewService')

class AppReviewException extends deviceException('AppReviewError') {}

export class AppReviewService {
  static readonly standard = () => new AppReviewService(services.get(Phone))

  readonly #phone: Pick<Phone, 'store'>
  constructor(phone: Pick<Phone, 'store'>) {
    this.#phone = phone
  }

  /** Asks the member to rate the app, where the store can. Whether it really asks, it tells nobody. */
  requestReview() {
    return guarded(log, 'Request app review error', () => this.#phone.store.requestReview(), {
      fail: AppReviewException,
    })
  }
}
