import type { Examples } from '../../gallery/examples'
import { LocationDetailsSkeleton } from './LocationDetailsSkeleton'

export default { 'Skeleton of a station': <LocationDetailsSkeleton /> } satisfies Examples
