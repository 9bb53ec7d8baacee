import type { Examples } from '../../gallery/examples'
import { OfferCard, OfferTile } from './OfferCard'
import { OfferProgress } from './OfferProgress'
import { Offer, OfferProgressTracker } from './offer'

const offer = (values: object = {}) =>
  new Offer({ code: 'WASH', name: 'Fünfmal waschen, einmal gratis', interactive: true, ...values })
const progress = (currentValue: number, maxValue: number | null) => (
  <OfferProgress tracker={new OfferProgressTracker({ currentValue, maxValue })} label="Fortschritt" />
)
const accepted = { optedInDate: new Date(2026, 11, 1) }

export default {
  'Offer to accept': <OfferCard offer={offer({ endDate: new Date(2026, 11, 31) })} />,
  'Offer for a survey': <OfferCard offer={offer({ required: true, surveyCode: 'APP' })} />,
  'Accepted offer': <OfferCard offer={offer(accepted)} />,
  'Offer to read': <OfferCard offer={offer({ interactive: false })} />,
  'Offer among others': (
    <OfferTile offer={offer({ endDate: new Date(2026, 11, 31) })} until="offers.global_search.use_before_date" />
  ),
  'Progress in steps': progress(3, 5),
  'Progress in litres': progress(124, 200),
  'Progress without an end': progress(0, null),
} satisfies Examples
