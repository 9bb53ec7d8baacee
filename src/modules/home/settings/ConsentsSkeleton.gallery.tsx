import type { Examples } from '../../../gallery/examples'
import { ConsentsSkeleton } from './ConsentsSkeleton'

export default { 'Skeleton of consents': <ConsentsSkeleton /> } satisfies Examples
