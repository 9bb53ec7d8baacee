import { formatDate } from '../../../core/format/dates'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { DetailCard } from '../../../core/ui/DetailCard'
import { DoneNote } from '../../../core/ui/DoneNote'
import { useAnnounced } from '../../../core/ui/screens/announcements'
import { DetailPage } from '../../../core/ui/screens/DetailPage'
import { defineScreen } from '../../../core/ui/screens/screen'
import { ExternalOfferPicture } from '../../offers/ExternalOfferPicture'
import type { ExternalOffer } from '../../offers/externalOffer'
import { extExternalOfferConsents } from '../../offers/routes'
import styles from './ExternalOfferScreens.module.css'
import { ExternalOfferModel } from './externalOfferModel'
import { PointsList } from './PointsList'

const linesOf = (...texts: readonly (string | null)[]) =>
  texts
    .flatMap((text) => text?.split(/\r?\n/) ?? [])
    .map((line) => line.trim())
    .filter(Boolean)

/** How to get the offer, or how to use it once it is the member's. */
function instructions({ optedIn, offerMsg4, offerMsg5, offerMsg6 }: ExternalOffer) {
  if (!optedIn) return { heading: t('ext.offers.external.details.how_to_get'), points: linesOf(offerMsg4, offerMsg5) }
  const [heading = t('ext.offers.external.details.how_to_use'), ...points] = linesOf(offerMsg6)
  return { heading, points }
}

function OfferDetails({ model }: { model: ExternalOfferModel }) {
  const offer = model.record!
  const { heading, points } = instructions(offer)
  return (
    <DetailPage title={offer.offerMsg2} pictures={<ExternalOfferPicture offer={offer} />}>
      <DetailCard
        title={offer.offerMsg2}
        subtitle={offer.offerMsg3}
        date={
          offer.endDate &&
          offer.showEndDate !== false &&
          `${t('ext.offers.external.details.use_before_date')}${formatDate(offer.endDate)}`
        }
      >
        {offer.termsConds && (
          <Button
            look="text"
            name="terms_button"
            onClick={() =>
              services.get(NavigationService).pushNamed(extExternalOfferConsents, { offerCode: offer.code })
            }
          >
            {t('ext.offers.external.details.terms_and_conditions')}
          </Button>
        )}
      </DetailCard>
      {(offer.optedIn || points.length > 0) && (
        <Card className={styles.card}>
          <h2>{heading}</h2>
          <PointsList points={points} />
        </Card>
      )}
    </DetailPage>
  )
}

function OfferPanel({ model }: { model: ExternalOfferModel }) {
  const { optInType, optedIn, optInMsg, optedInMsg } = model.record!
  useAnnounced(optedIn ? optedInMsg : null)
  if (!optInType) return null
  return optedIn ? (
    <DoneNote icon="ext/check_small">{optedInMsg}</DoneNote>
  ) : (
    <Button name="opt_in_button" disabled={model.actionInProgress} onClick={() => model.optIn()}>
      {optInMsg}
    </Button>
  )
}

export const ExternalOfferDetailsScreen = defineScreen({
  model: (args: { offerCode: string }) => new ExternalOfferModel(args),
  title: 'ext.offers.external.list.title',
  kind: 'detail',
  body: OfferDetails,
  panel: OfferPanel,
})
