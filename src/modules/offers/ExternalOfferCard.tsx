import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ActionButton } from '../../core/ui/ActionButton'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { messagesAbout, tapsAbout } from '../../core/ui/screens/tapsAbout'
import { ExternalOfferPicture } from './ExternalOfferPicture'
import type { ExternalOffer } from './externalOffer'
import { ExternalOffersRepository } from './externalOffersRepository'
import styles from './OfferCard.module.css'
import { extExternalOfferDetails } from './routes'

const open = (offerCode: string) => services.get(NavigationService).pushNamed(extExternalOfferDetails, { offerCode })

interface Props {
  offer: ExternalOffer
  /** Whose words it uses. */
  place: 'list' | 'home'
}

const keys = { list: 'external_offers_item', home: 'home_external_offers_item' }

/** The whole card opens the offer; its button takes the offer up. */
export function ExternalOfferCard({ offer, place }: Props) {
  useAnnounced(offer.optedIn ? offer.optedInMsg : null)
  return (
    <Card
      className={styles.card}
      data-key={`${keys[place]}_tap_gesture`}
      {...tapsAbout('External offer', offer.code)}
      {...(place === 'list' && messagesAbout('External offer', offer.code))}
    >
      <span className={styles.picture}>
        <ExternalOfferPicture offer={offer} />
      </span>
      <span className={styles.words}>
        <strong>{offer.offerMsg2}</strong>
        {offer.offerMsg3 && <span>{offer.offerMsg3}</span>}
        {offer.endDate && offer.showEndDate !== false && (
          <small>{t(`ext.offers.external.${place}.use_before_date`, { date: formatDate(offer.endDate) })}</small>
        )}
      </span>
      <span className={styles.ways}>
        {offer.optInType && offer.optedIn && (
          <em>
            <Icon name="ext/check_small" size={18} />
            {offer.optedInMsg}
          </em>
        )}
        {offer.optInType && !offer.optedIn && (
          <ActionButton
            name="external_offers_item_opt_in_tap"
            data-key={`${keys[place]}_opt_in_button`}
            run={() => services.get(ExternalOffersRepository).optIn(offer)}
          >
            {offer.optInMsg}
          </ActionButton>
        )}
        <Button
          look="text"
          name="external_offers_item_tap"
          data-key={`${keys[place]}_view_details_button`}
          className={styles.open}
          onClick={() => open(offer.code)}
        >
          {t(`ext.offers.external.${place}.view_details`)}
        </Button>
      </span>
    </Card>
  )
}
