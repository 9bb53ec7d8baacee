import type { Examples } from '../../gallery/examples'
import { StampsSkeleton } from './StampsSkeleton'

export default { 'Skeleton of stamps': <StampsSkeleton /> } satisfies Examples
