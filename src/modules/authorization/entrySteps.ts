import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import type { Customer } from '../customer/customer'
import { extIdentifiersSetup } from '../identifiers/routes'
import { authorizationConsentsExpired, extBirthDateSetup, extOtpSetup } from './routes'

/** What a member may have to do before he can use the app. */
export interface EntryStep {
  /** Answers true when it is done. */
  page: Route<void, boolean>
  isDue: (customer: Customer, offered: ReadonlySet<Route<void, boolean>>) => boolean
  /** Offered right after a log-in alone, and once. */
  afterLogin?: true
}

const acceptTerms: EntryStep = {
  page: authorizationConsentsExpired,
  isDue: ({ termAndConditionAcceptedDate }) => !termAndConditionAcceptedDate,
}

export const platformEntrySteps: readonly EntryStep[] = [acceptTerms]

/** In the order in which they come. */
export const entrySteps: readonly EntryStep[] = [
  { page: extOtpSetup, isDue: ({ address }) => !address?.mobile },
  acceptTerms,
  {
    // A partner tells no birth date, and whoever had no number here is new.
    page: extBirthDateSetup,
    isDue: (_, offered) => services.get(VyrAuthorizationService).socialChannel !== null && offered.has(extOtpSetup),
    afterLogin: true,
  },
  { page: extIdentifiersSetup, isDue: ({ identifierNumber }) => identifierNumber === null, afterLogin: true },
]
