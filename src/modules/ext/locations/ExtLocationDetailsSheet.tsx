import { formatRoundedDistance } from '../../../core/format/distance'
import { formatDurationText } from '../../../core/format/duration'
import { t } from '../../../core/translations/texts'
import type { LocationDetailsSheetModel } from '../../locations/locationDetailsModel'
import { locationDetailsSheet } from '../../locations/locationDetailsSheet'
import { isOpen } from '../../locations/stationFacts'

const Summary = ({ model: { station, estimate } }: { model: LocationDetailsSheetModel }) => (
  <>
    {!isOpen(station!) && <strong>{t('ext.locations.details.closed')}</strong>}
    {estimate && (
      <span>
        <b>{formatRoundedDistance(estimate.distance)}</b>
        {estimate.duration !== null && ` (${formatDurationText(estimate.duration * 1000)})`}
      </span>
    )}
  </>
)

export const ExtLocationDetailsSheet = locationDetailsSheet({
  words: 'ext.locations.details',
  services: 'Service',
  fuels: 'Fuel',
  summary: Summary,
  asksFirst: true,
  callsFirst: true,
})
