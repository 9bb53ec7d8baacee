import { t } from '../../../core/translations/texts'
import { trackingScreen } from '../../tracking/trackingScreen'

export const ExtTrackingScreen = trackingScreen({
  title: 'ext.core.tracking.title',
  switches: [
    {
      name: 'tracking_switch',
      allows: ['analytics', 'crashes'],
      label: () => t('ext.core.tracking.prefix'),
    },
  ],
  save: { name: 'next_button', label: 'ext.core.tracking.save' },
})
