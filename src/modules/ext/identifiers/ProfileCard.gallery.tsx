import { PartnerCardConfig } from '../../../core/configuration'
import { services } from '../../../core/services'
import type { Examples } from '../../../gallery/examples'
import { ExtCustomerProfileIdentifierView } from './ProfileCard'

services.lazy(PartnerCardConfig, () => new PartnerCardConfig({ linkPage: '/partners/link' }))

export default {
  'Card in the profile': <ExtCustomerProfileIdentifierView number="7046000012345678" />,
  'Card with a short number': <ExtCustomerProfileIdentifierView number="12" />,
  'No card in the profile': <ExtCustomerProfileIdentifierView number={null} />,
} satisfies Examples
