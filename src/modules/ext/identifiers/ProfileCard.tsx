import { t } from '../../../core/translations/texts'
import { AddActionTile } from '../../../core/ui/AddActionTile'
import { Card } from '../../../core/ui/Card'
import { canLinkPartnerCard, openPartnerPage } from '../../identifiers/partnerPage'
import styles from './ProfileCard.module.css'

/** The member's card in his profile; without one, the way to link it, if there is any. */
export const ExtCustomerProfileIdentifierView = ({ number }: { number: string | null }) => {
  if (number !== null)
    return (
      <Card className={styles.card}>
        <h3>{t('ext.customer.profile.identifier.title')}</h3>
        <p>
          <span>{t('ext.customer.profile.identifier.card')}</span>
          <span>{t('ext.customer.profile.identifier.number', { lastFourSigns: number.slice(-4) })}</span>
        </p>
      </Card>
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
