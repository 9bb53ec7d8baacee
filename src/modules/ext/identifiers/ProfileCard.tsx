import { t } from '../../../core/translations/texts'
import { AddTile } from '../../../core/ui/AddTile'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { canLinkPartnerCard, openPartnerPage } from '../../identifiers/partnerPage'
import styles from './ProfileCard.module.css'

/** The member's card in his profile; without one, the way to link it. */
export const ExtCustomerProfileIdentifierView = ({ number }: { number: string | null }) => (
  <Card className={styles.card}>
    <h2>{t('ext.customer.profile.identifier.title')}</h2>
    {number !== null ? (
      <p>
        <span>{t('ext.customer.profile.identifier.card')}</span>
        <span>{t('ext.customer.profile.identifier.number', { lastFourSigns: number.slice(-4) })}</span>
      </p>
    ) : (
      canLinkPartnerCard() && (
        <Button look="text" small name="identifier_add_button" onClick={openPartnerPage}>
          {t('ext.customer.profile.identifier.add')}
        </Button>
      )
    )}
  </Card>
)

/** The same way, among what a profile still lacks. */
export const LoyaltyCardTile = () =>
  canLinkPartnerCard() && (
    <section className={styles.missing}>
      <h2>{t('ext.customer.profile.completion.loyalty_cards.title')}</h2>
      <AddTile name="main_identifier_add_button" onClick={openPartnerPage}>
        {t('ext.customer.profile.completion.add')}
      </AddTile>
    </section>
  )
