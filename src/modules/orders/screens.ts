// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { OrderScreen } from './OrderScreen'
export { OrdersScreen } from './OrdersScreen'
