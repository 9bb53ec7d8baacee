import { formatDate } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { CollapsingHeader } from '../../core/ui/screens/CollapsingHeader'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { defineScreen } from '../../core/ui/screens/screen'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './OfferDetailsScreen.module.css'
import { OfferProgress } from './OfferProgress'
import type { Offer } from './offer'
import { acceptOffer, fillSurvey } from './offerActions'
import { OffersRepository } from './offersRepository'

class OfferDetailsScreenModel extends RecordScreenModel<Offer, string> {
  constructor({ offerCode }: { offerCode: string }) {
    super({
      type: 'Offer',
      key: offerCode,
      watch: (code) => services.get(OffersRepository).watchOffer(code),
      refresh: (code) => services.get(OffersRepository).refreshOffer(code),
    })
  }

  override onReturned() {
    this.reload({ quietly: true })
  }

  accept() {
    return this.act(() => acceptOffer(this.record!, 'details'))
  }
}

function OfferDetails({ model }: { model: OfferDetailsScreenModel }) {
  const offer = model.record!
  const [tracker] = offer.ticks ?? []
  const progress = useViewKey('progress_widget')
  return (
    <article>
      <CollapsingHeader title={offer.name ?? ''}>
        <RemoteImage file={offer.largeImageId ?? offer.smallImageId} data-key={useViewKey('offer_image')} />
      </CollapsingHeader>
      <Card className={styles.card}>
        <h1>{offer.name}</h1>
        {offer.categoryName && <p>{offer.categoryName}</p>}
        {offer.endDate && (
          <p>
            <Icon name="core/calendar_icon" size={20} />
            {t('offers.details.use_before_date', { date: formatDate(offer.endDate) })}
          </p>
        )}
        {tracker && <OfferProgress tracker={tracker} label={offer.name ?? ''} data-key={progress} />}
        {offer.description && (
          <ExpandableText view="description" lines={5}>
            {offer.description}
          </ExpandableText>
        )}
      </Card>
    </article>
  )
}

function OfferPanel({ model }: { model: OfferDetailsScreenModel }) {
  const offer = model.record!
  useAnnounced(offer.step && t(`offers.details.${offer.step}`))
  switch (offer.step) {
    case 'activate':
      return (
        <Button name="activate_button" disabled={model.actionInProgress} onClick={() => model.accept()}>
          {t('offers.details.activate')}
        </Button>
      )
    case 'fill_survey':
      return (
        <Button name="fill_survey_button" onClick={() => fillSurvey(offer, 'details')}>
          {t('offers.details.fill_survey')}
        </Button>
      )
    case 'active':
    case 'survey_filled':
      return (
        <p className={styles.done}>
          <Icon name="core/check_small" size={18} />
          {t(`offers.details.${offer.step}`)}
        </p>
      )
    default:
      return null
  }
}

export const OfferDetailsScreen = defineScreen({
  model: (args: { offerCode: string }) => new OfferDetailsScreenModel(args),
  title: 'offers.list.title',
  public: true,
  kind: 'detail',
  body: OfferDetails,
  panel: OfferPanel,
})
