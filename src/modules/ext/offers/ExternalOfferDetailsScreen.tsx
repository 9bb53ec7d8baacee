import { formatDate } from '../../../core/format/dates'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { Icon } from '../../../core/ui/pictures/Icon'
import { useAnnounced } from '../../../core/ui/screens/announcements'
import { CollapsingHeader } from '../../../core/ui/screens/CollapsingHeader'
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
    <article>
      <CollapsingHeader title={offer.offerMsg2 ?? ''}>
        <ExternalOfferPicture offer={offer} />
      </CollapsingHeader>
      <Card className={styles.card}>
        <h1>{offer.offerMsg2}</h1>
        {offer.offerMsg3 && <p>{offer.offerMsg3}</p>}
        {offer.endDate && offer.showEndDate !== false && (
          <p className={styles.date}>
            <Icon name="core/calendar_icon" size={20} />
            {t('ext.offers.external.details.use_before_date')}
            {formatDate(offer.endDate)}
          </p>
        )}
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
      </Card>
      {(offer.optedIn || points.length > 0) && (
        <Card className={styles.card}>
          <h2>{heading}</h2>
          <PointsList points={points} />
        </Card>
      )}
    </article>
  )
}

function OfferPanel({ model }: { model: ExternalOfferModel }) {
  const { optInType, optedIn, optInMsg, optedInMsg } = model.record!
  useAnnounced(optedIn ? optedInMsg : null)
  if (!optInType) return null
  return optedIn ? (
    <p className={styles.active}>
      <Icon name="ext/check_small" size={18} />
      {optedInMsg}
    </p>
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
