import { t } from '../../../core/translations/texts'
import { AddActionTile } from '../../../core/ui/AddActionTile'
import { LabelRow } from '../../../core/ui/lists/LabelRow'
import { SectionCard } from '../../../core/ui/lists/SectionCard'
import { canLinkPartnerCard } from '../../identifiers/partnerCard'
import { openPartnerPage } from '../../identifiers/partnerPage'

/** The member's card in his profile; without one, the way to link it, if there is any. */
export const ExtCustomerProfileIdentifierView = ({ number }: { number: string | null }) => {
  if (number !== null)
    return (
      <SectionCard title={t('ext.customer.profile.identifier.title')}>
        <LabelRow
          label={t('ext.customer.profile.identifier.card')}
          value={t('ext.customer.profile.identifier.number', { lastFourSigns: number.slice(-4) })}
        />
      </SectionCard>
    )
  if (!canLinkPartnerCard()) return null
  return (
    <AddActionTile
      title={t('ext.customer.profile.identifier.title')}
      action={t('ext.customer.profile.identifier.add')}
      name="identifier_add_button"
      data-key="customer_profile_identifier_add_button"
      onClick={openPartnerPage}
    />
  )
}
