import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ActionButton } from '../../core/ui/ActionButton'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/Icon'
import { Picture } from '../../core/ui/Picture'
import { RemoteImage } from '../../core/ui/RemoteImage'
import { tapsAbout } from '../../core/ui/tapsAbout'
import { CarouselSection } from '../home/CarouselSection'
import { defineSection } from '../home/homeSection'
import type { ExternalOffer } from './externalOffer'
import { ExtVyrExternalOffersImagesService } from './externalOfferImages'
import { ExternalOffersRepository } from './externalOffersRepository'
import styles from './externalOffersSection.module.css'
import { extExternalOfferDetails, extMainMenuExternalOffers } from './routes'

const open = (offerCode: string) => services.get(NavigationService).pushNamed(extExternalOfferDetails, { offerCode })

const OfferCard = ({ offer }: { offer: ExternalOffer }) => (
  <Card className={styles.card} {...tapsAbout('External offer', offer.code)}>
    <span className={styles.picture}>
      <RemoteImage
        file={offer.imageUrl}
        store={services.get(ExtVyrExternalOffersImagesService)}
        placeholder={<Picture name="core/placeholder_large" />}
      />
    </span>
    <span className={styles.words}>
      <strong>{offer.offerMsg2}</strong>
      {offer.offerMsg3 && <span>{offer.offerMsg3}</span>}
      {offer.endDate && offer.showEndDate !== false && (
        <small>{t('ext.offers.external.home.use_before_date', { date: formatDate(offer.endDate) })}</small>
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
          run={() => services.get(ExternalOffersRepository).optIn(offer)}
        >
          {offer.optInMsg}
        </ActionButton>
      )}
      <Button look="text" name="external_offers_item_tap" className={styles.open} onClick={() => open(offer.code)}>
        {t('ext.offers.external.home.view_details')}
      </Button>
    </span>
  </Card>
)

/** What the partner offers to members with a card. */
export const externalOffersSection = defineSection<readonly ExternalOffer[]>({
  watch: () => services.get(ExternalOffersRepository).watchOffers(),
  refresh: () => [services.get(ExternalOffersRepository).refreshOffers()],
  body: ({ data: offers }) =>
    offers.length ? (
      <CarouselSection
        title={t('ext.offers.external.home.title')}
        items={offers}
        id={({ code }) => code}
        showAll={
          offers.length > 1 ? () => services.get(NavigationService).pushNamed(extMainMenuExternalOffers) : undefined
        }
        name="see_all_external_offers_button"
      >
        {(offer) => <OfferCard offer={offer} />}
      </CarouselSection>
    ) : null,
})
