// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { ExtLocationDetailsSheet } from './ExtLocationDetailsSheet'
export { ExtLocationDetectionScreen } from './ExtLocationDetectionScreen'
export { ExtLocationScannerScreen } from './ExtLocationScannerScreen'
export { ExtLocationsMapLegendSheet } from './ExtLocationsMapLegendSheet'
export { ExtStationFinderScreen } from './ExtStationFinderScreen'
