import { t } from '../../../core/translations/texts'
import { StampCard } from '../../stamps/StampCard'
import { StampGrid } from '../../stamps/StampGrid'
import { stampDetailsScreen } from '../../stamps/stampDetailsScreen'
import { stampsScreen } from '../../stamps/stampsScreen'

export const ExtStampsScreen = stampsScreen({
  texts: 'ext.stamps.list',
  card: (stamp) => <StampCard stamp={stamp} place="list" />,
})

export const ExtStampDetailsScreen = stampDetailsScreen({
  headline: ({ title }) => title,
  collected: (stamp) => (
    <>
      <h2>{t('ext.stamps.details.collected_stamps')}</h2>
      <StampGrid stamp={stamp} />
    </>
  ),
})
