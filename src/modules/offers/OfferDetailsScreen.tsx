import { formatDate } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { DetailCard } from '../../core/ui/DetailCard'
import { DoneNote } from '../../core/ui/DoneNote'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { DetailPage } from '../../core/ui/screens/DetailPage'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { defineScreen } from '../../core/ui/screens/screen'
import { useViewKey } from '../../core/ui/viewKey'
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

  accept() {
    return this.act(() => acceptOffer(this.record!, 'details'))
  }
}

function OfferDetails({ model }: { model: OfferDetailsScreenModel }) {
  const offer = model.record!
  const [tracker] = offer.ticks ?? []
  const progress = useViewKey('progress_widget')
  return (
    <DetailPage
      title={offer.name}
      pictures={<RemoteImage file={offer.largeImageId ?? offer.smallImageId} data-key={useViewKey('offer_image')} />}
    >
      <DetailCard
        title={offer.name}
        subtitle={offer.categoryName}
        date={offer.endDate && t('offers.details.use_before_date', { date: formatDate(offer.endDate) })}
      >
        {tracker && <OfferProgress tracker={tracker} label={offer.name ?? ''} data-key={progress} />}
        {offer.description && (
          <ExpandableText view="description" lines={5}>
            {offer.description}
          </ExpandableText>
        )}
      </DetailCard>
    </DetailPage>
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
      return <DoneNote>{t(`offers.details.${offer.step}`)}</DoneNote>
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
