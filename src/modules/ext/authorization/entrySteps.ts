import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { acceptTerms, type EntryStep } from '../../authorization/entrySteps'
import { extBirthDateSetup, extOtpSetup } from '../../authorization/routes'
import { canLinkPartnerCard } from '../../identifiers/partnerCard'
import { extIdentifiersSetup } from '../../identifiers/routes'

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
  {
    page: extIdentifiersSetup,
    isDue: ({ identifierNumber }) => identifierNumber === null && canLinkPartnerCard(),
    afterLogin: true,
  },
]
