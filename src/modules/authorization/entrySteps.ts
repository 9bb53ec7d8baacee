import type { Route } from '../../core/navigation/route'
import type { Customer } from '../customer/customer'
import { authorizationConsentsExpired } from './routes'

/** What a member may have to do before he can use the app. */
export interface EntryStep {
  /** Answers true when it is done. */
  page: Route<void, boolean>
  isDue: (customer: Customer, offered: ReadonlySet<Route<void, boolean>>) => boolean
  /** Offered right after a log-in alone, and once. */
  afterLogin?: true
}

export const acceptTerms: EntryStep = {
  page: authorizationConsentsExpired,
  isDue: ({ termAndConditionAcceptedDate }) => !termAndConditionAcceptedDate,
}
