import { t } from '../../core/translations/texts'
import { CollectedCards, PlainStampCard } from './StampCard'
import { StampGrid } from './StampGrid'
import { stampDetailsScreen } from './stampDetailsScreen'
import { stampsScreen } from './stampsScreen'

export const StampsScreen = stampsScreen({
  texts: 'stamps.list',
  card: (stamp) => <PlainStampCard stamp={stamp} />,
})

export const StampDetailsScreen = stampDetailsScreen({
  headline: ({ name }) => name ?? '',
  collected: (stamp) => (
    <>
      <h2>
        {t('stamps.details.collected_stamps')} <CollectedCards stamp={stamp} />
      </h2>
      <StampGrid stamp={stamp} plain />
    </>
  ),
})
