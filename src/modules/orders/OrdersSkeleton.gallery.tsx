import type { Examples } from '../../gallery/examples'
import { OrdersSkeleton } from './OrdersSkeleton'

export default { 'Skeleton of orders': <OrdersSkeleton /> } satisfies Examples
