// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { PointsOperationScreen } from './PointsOperationScreen'
export { PointsScreen } from './PointsScreen'
