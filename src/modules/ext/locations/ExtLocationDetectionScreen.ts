import { locationDetectionScreen } from '../../locations/locationDetectionScreen'

export const ExtLocationDetectionScreen = locationDetectionScreen({
  words: 'ext.locations.detection',
  found: 'ext/location_detection_found',
  notFound: 'ext/location_detection_not_found',
  views: { scan: 'scan_code_button', permissions: 'settings_button', cancel: 'not_found_cancel_button' },
  forPayment: true,
})
