import { PartnerCardConfig } from '../../core/configuration'
import { services } from '../../core/services'

/** Whether there is a page on which a member can link the partner's card. */
export const canLinkPartnerCard = () => services.get(PartnerCardConfig).linkPage !== ''
