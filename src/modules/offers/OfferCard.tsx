import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextFamily, t } from '../../core/translations/texts'
import { ActionButton } from '../../core/ui/ActionButton'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { messagesAbout, tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import styles from './OfferCard.module.css'
import { OfferProgress } from './OfferProgress'
import type { Offer } from './offer'
import { acceptOffer, fillSurvey } from './offerActions'
import { offerDetails } from './routes'

interface Props {
  offer: Offer
  /** Among what a search has found. */
  found?: boolean
}

const open = ({ code: offerCode }: Offer) => services.get(NavigationService).pushNamed(offerDetails, { offerCode })

type EndText = `${TextFamily<'use_before_date'>}.use_before_date`

const EndDate = ({ offer: { endDate }, text }: { offer: Offer; text: EndText }) =>
  endDate && <small>{t(text, { date: formatDate(endDate) })}</small>

/** The whole card opens the offer; its button accepts it. */
export const OfferCard = ({ offer, found = false }: Props) => (
  <Card className={styles.card} {...tapsAbout('Offer', offer.code)} {...messagesAbout('Offer', offer.code)}>
    <span className={styles.picture}>
      <RemoteImage file={offer.smallImageId ?? offer.largeImageId} />
    </span>
    <span className={styles.words}>
      <TapArea
        name={found ? 'offers_search_item_tap' : 'offers_item_tap'}
        className={styles.open}
        onClick={() => open(offer)}
      >
        <strong>{offer.name}</strong>
      </TapArea>
      <EndDate offer={offer} text={found ? 'offers.global_search.use_before_date' : 'offers.list.use_before_date'} />
    </span>
    {offer.step && (
      <span className={`${styles.ways} ${styles.last}`}>
        <Step offer={offer} />
      </span>
    )}
  </Card>
)

function Step({ offer }: { offer: Offer }) {
  useAnnounced(offer.step && t(`offers.list.${offer.step}`))
  const [tracker] = offer.ticks ?? []
  switch (offer.step) {
    case 'activate':
      return (
        <ActionButton name="offer_activate_button" run={() => acceptOffer(offer, 'list')}>
          {t('offers.list.activate')}
        </ActionButton>
      )
    case 'fill_survey':
      return (
        <Button name="offer_fill_survey_button" onClick={() => fillSurvey(offer, 'list')}>
          {t('offers.list.fill_survey')}
        </Button>
      )
    case 'active':
    case 'survey_filled':
      return offer.isActive && tracker ? (
        <OfferProgress tracker={tracker} label={offer.name ?? ''} />
      ) : (
        <em>
          <Icon name="core/check_small" size={18} />
          {t(`offers.list.${offer.step}`)}
        </em>
      )
  }
}

interface TileProps {
  offer: Offer
  /** How long it is good, in the words of its place. */
  until: EndText
}

/** The lower form, for several side by side. */
export const OfferTile = ({ offer, until }: TileProps) => (
  <Card name="offers_item_tap" className={styles.tile} onClick={() => open(offer)} {...tapsAbout('Offer', offer.code)}>
    <RemoteImage file={offer.smallImageId ?? offer.largeImageId} />
    <strong>{offer.name}</strong>
    <EndDate offer={offer} text={until} />
  </Card>
)
